#pragma once

#include "game/ui/FairyUIBase.h"

// A tip that shows itself and goes; touches pass through it. Opened by `ShowTipWindow`.
class TipWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnDestroy() override;
};
