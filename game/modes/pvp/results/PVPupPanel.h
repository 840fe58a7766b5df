#pragma once

#include "game/modes/pvp/results/PVPupPanelItem.h"
#include "game/ui/FairyUIBase.h"

// The player's score within its tier. After a match it runs from the old score to the new,
// and then goes on by itself.
class PVPupPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  Routine RunScore();
  void ShowScore(int score);
  void Continue();

  PVPupPanelItem change;
  bool isCounted = true;  // false when the board never got the new score
};
