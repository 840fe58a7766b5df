#pragma once

#include "game/modes/pvp/results/PVPupPanelItem.h"
#include "game/ui/FairyUIBase.h"

// The player's score within its tier. After a match it runs from the old score to the new. Who has reached another tier
// is led on by himself; else he may play on at once, without a way round by the lobby.
class PVPupPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  Routine RunScore();
  void ShowScore(int score);
  bool KeepsTier() const;
  void Continue();

  PVPupPanelItem change;
  bool isCounted = true;  // false when the board never got the new score
};
