#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "game/hud/BloodTipType.h"

class Camera;

namespace ui {
class ProgressBar;
}

// A health bar over a person. That of a match's participant goes out while cover hides him.
class EnemyHurtItem : public Component {
 public:
  void InitHurtItem(SceneObject& followed, Vec3 offset, BloodTipType barType, ui::ProgressBar& healthBar, float max);
  // Runs from `old` down to `now`. An empty bar goes by itself.
  void Hurt(float max, float old, float now);
  // Disposes the bar.
  void Hide();
  void BarHide();

  void OnLateFrame() override;

 private:
  void Warn(float oldShare, float share);
  void Emptied();
  void PlaceOverBoss(const Camera& camera, Vec3 point);

  Ref<SceneObject> targetObj;
  Vec3 posOffset;
  Ref<ui::ProgressBar> bar;
  BloodTipType type = BloodTipType::Normal;
  float fullWidth = 0;
  float dodge = 0;  // by how much a boss's bar stands higher than he needs it, so as not to hide what is aimed at
};
