#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/ui/hud/BloodTipType.h"

class Camera;

namespace ui {
class ProgressBar;
}

// A health bar over a person.
class EnemyHurtItem : public Component {
 public:
  void InitHurtItem(SceneObject& followed, Vec3 offset, BloodTipType barType, ui::ProgressBar& healthBar, float max,
                    Camera* camera);
  // Runs from `old` down to `now`. An empty bar goes by itself.
  void Hurt(float max, float old, float now);
  // Disposes the bar.
  void Hide();
  void BarHide();

  void OnLateFrame() override;

 private:
  void Warn(float oldShare, float share);
  void Emptied();

  Ref<SceneObject> targetObj;
  Ref<ui::ProgressBar> bar;
  Ref<Camera> watchCamera;
  BloodTipType type = BloodTipType::Normal;
};
