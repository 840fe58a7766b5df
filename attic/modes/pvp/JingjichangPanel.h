#pragma once

#include "game/ui/FairyUIBase.h"

// The arena: shortcuts to the weapon library, the older HUD and the grades.
class JingjichangPanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
};
