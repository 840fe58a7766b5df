#pragma once

#include "game/ui/FairyUIBase.h"

// Both sides before a match, around a countdown that never ends.
class PVPPreparePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  static constexpr int maxindex = 3;

  int curIndex = 0;  // the page of the countdown
};
