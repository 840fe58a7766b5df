#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

namespace ui {
class Panel;
}

// An arc about the middle of the screen that shows, for two seconds, from where the player was hit. It drives a
// "Com_EnemyHurtTip".
class EnemyHurtTip : public Component {
 public:
  void Init(SceneObject& attacker, Vec3 offset, ui::Panel& tip);

  void Hurt();
  void Hide();

  // These turn it: toward where the attacker is; toward where he was at `Init`, as seen from the bottom of the screen.
  void CreateHurt();
  void HurtCount();

  void OnLateFrame() override;

 private:
  void TurnToward(Vec3 point, Vec2 from) const;

  Ref<SceneObject> targetObj;
  Ref<ui::Panel> target;
  Vec3 TargetPos;
  float endtime = 0;
  bool inAttack = false;
};
