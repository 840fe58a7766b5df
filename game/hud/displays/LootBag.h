#pragma once

#include <string>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace ui {
class Object;
class Panel;
}  // namespace ui

// The bag of a mode in which the dead drop loot, and the loot's flight into it. It only shows what the mode has
// granted.
class LootBag : public Component {
 public:
  // What any button with a bag does.
  static void Open();

  // The loot flies over `hud`.
  void Init(ui::Object& bagButton, ui::Panel& hud);

 private:
  // `screenPoint` is in pixels from the top left.
  void EnemyDeadDropFly(const std::string& code, const Vec3& screenPoint);
  void Pulse();

  Ref<ui::Object> button;
  Ref<ui::Panel> sky;
};
