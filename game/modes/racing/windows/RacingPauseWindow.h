#pragma once

#include "game/ui/FairyUIBase.h"

// The pause of the endless road. The run goes on after a countdown, or is given up without a result.
class RacingPauseWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

  // A new run for a ticket; nothing without one. Its button is hidden.
  void RestartGame();

 private:
  void Continue();
  void Quit();
};
