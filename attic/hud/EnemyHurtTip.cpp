/*
 * Shows a hit mark, turns it toward a point in the world and hides it when its time is up. Init
 * must come first, since the other methods use `target` unchecked. Hurt only shows the mark;
 * CreateHurt or HurtCount has to be called to turn it.
 */
#include "attic/hud/EnemyHurtTip.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "engine/ui/stage/Markers.h"

void EnemyHurtTip::Init(SceneObject& attacker, Vec3 offset, ui::Panel& tip) {
  targetObj = &attacker;
  TargetPos = attacker.Position() + offset;
  target = &tip;
}

void EnemyHurtTip::Hurt() {
  constexpr float kSecondsShown = 2;
  inAttack = true;
  // Set, not added to: a second hit after 1.5 seconds gives two full seconds again.
  endtime = kSecondsShown;
  target->GetController("hitTipState").SetPage(1);
}

void EnemyHurtTip::Hide() {
  inAttack = false;
  target->GetController("hitTipState").SetPage(0);
}

void EnemyHurtTip::OnLateFrame() {
  if (inAttack && (endtime -= Time().Delta()) <= 0) Hide();
}

void EnemyHurtTip::CreateHurt() {
  if (targetObj) TurnToward(targetObj->Position(), {0.5f, 0.5f});
}

void EnemyHurtTip::HurtCount() { TurnToward(TargetPos, {0.5f, 0}); }

// `from` is a viewport point.
void EnemyHurtTip::TurnToward(Vec3 point, Vec2 from) const {
  const Camera* const camera = Ui().WorldMarkers().View();
  if (!camera) return;
  const Vec3 seen = camera->WorldToViewportPoint(point);
  // What is behind the camera is projected to the opposite side.
  const Vec2 away = (Vec2{seen.x, seen.y} - from) * Ui().Size() * (seen.z < 0 ? -1.0f : 1.0f);
  // With x first the angle counts from straight up: a point right above gives 0, one to the right
  // 90.
  target->SetRotation(Degrees(std::atan2(away.x, away.y)));
}
