#pragma once

#include "game/modes/pvp/PvpRecords.h"
#include "game/ui/FairyUIBase.h"

// The end of a match: its table, and the tokens that it pays.
class PvpAccomplishWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void ShowRounds(const std::vector<PvpRound>& rounds);
  void ShowWorthOfArmour(const PvpResultItem& result);
  void ShowPay(const PvpTokens& tokens);
  void BtnNextClick();
};
