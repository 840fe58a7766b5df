#pragma once

#include "game/ui/FairyUIBase.h"

// Explains a special mode: that of its `ActivityInfoItem`.
class ActivityInfoWindow : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
