#pragma once

#include "game/ui/FairyUIBase.h"

// The background of the screens for weapons, upgrades and the shop.
class CommonBgPanel : public FairyUIBase {
 public:
  inline static Ref<CommonBgPanel> Instance;

  // Chooses a variant; nothing happens while there is no such window.
  static void SetController(int page);
  static void SetReset() { SetController(0); }

  void OnInit() override;
  void DoShowAnimation() override {}
};
