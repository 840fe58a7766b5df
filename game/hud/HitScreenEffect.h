#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Object;
class Panel;
class Transition;
}  // namespace ui

// The red at the edges of the screen when the player is hit: deeper the less health he has left, and lasting once that
// is nearly gone.
class HitScreenEffect : public Component {
 public:
  // `overlays` has the skin "wounds". `lowHealth` plays on and on while his health is low.
  void Init(ui::Panel& overlays, ui::Transition& lowHealth);
  // At each show of the HUD.
  void Show();

  void OnFrame() override;

 private:
  void Hurt();
  void ShowLasting();
  void Hide();

  Ref<ui::Object> slight;
  Ref<ui::Object> medium;
  Ref<ui::Object> serious;
  Ref<ui::Transition> warning;
  float curTime = 0;  // seconds until the flash of the last hit is over
};
