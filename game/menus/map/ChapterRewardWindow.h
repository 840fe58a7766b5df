#pragma once

#include "game/ui/FairyUIBase.h"

// Hands over the map's diamonds, or twice as many for a video, and starts the wait for the next ones.
class ChapterRewardWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void ReceiveDouble();
  void Grant(int diamonds);

  bool isGranted = false;  // in this show
};
