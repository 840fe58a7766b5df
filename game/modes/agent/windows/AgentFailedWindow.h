#pragma once

#include "game/results/run/RunResultWindow.h"

// The agent is down. Three times in a run he may get up again, for a video or for diamonds.
class AgentFailedWindow : public RunResultWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  static int GetREDiamond();
  void ReviveForVideo();
  static void ReviveForDiamonds();
  static void Quit();
};
