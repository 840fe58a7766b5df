#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Object;
class Panel;
}  // namespace ui

// The red at the edges of the screen when the player is hit: deeper the less health he has left, and lasting once that
// is nearly gone.
class HitScreenEffect : public Component {
 public:
  // `overlays` has the children "slight", "medium" and "serious". All are hidden at first.
  void Init(ui::Panel& overlays);
  // `health` is the share of his hit points that he has left.
  void HurtShow(float health);
  // Without the flash of a hit: for one who is healed, or begins anew.
  void ShowLasting(float health);
  // All but the lasting one.
  void Hide();

  void OnFrame() override;

 private:
  Ref<ui::Object> slight;
  Ref<ui::Object> medium;
  Ref<ui::Object> serious;
  float curPlayerHp = 1;
  float curTime = 0;  // seconds until the flash of the last hit is over
};
