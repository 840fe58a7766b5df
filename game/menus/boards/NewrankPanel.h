#pragma once

#include "game/ui/FairyUIBase.h"
#include "game/ui/Routes.h"

// The four leaderboards, two of matches and two of special modes. It opens on `FairyUIManager::rankMode`, which also
// tells the way back.
class NewrankPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  bool ShowsPvp() const;
  void TurnTo(RankMode board);
  void ShowBoard();
  void ShowClock();

  RankMode mode = RankMode::PVP_Solo;
};
