#pragma once

#include "engine/scene/Component.h"

namespace ui {
class Panel;
}

// An arc around the middle of the screen, or along the rim of the scope, that points toward one who has just hit the
// player.
class HurtTipItem : public Component {
 public:
  static constexpr float kShowSeconds = 2;

  // It is hidden until the first hit.
  void Init(ui::Panel& mark, SceneObject& attacker);
  void Hurt();

  void OnLateFrame() override;
  // A HUD that comes back shows no arrows of the life before.
  void OnDisable() override { showTime = 0; }

 private:
  Ref<ui::Panel> item;
  Ref<SceneObject> diren;
  float showTime = 0;
};
