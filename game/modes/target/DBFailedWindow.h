#pragma once

#include "game/ui/FairyUIBase.h"

// The time of a run of target practice is up. The run has counted no play, so another try is free.
class DBFailedWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
