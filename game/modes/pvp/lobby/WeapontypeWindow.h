#pragma once

#include "game/ui/FairyUIBase.h"

// Says that matches are for rifles, and offers the way to them.
class WeapontypeWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
