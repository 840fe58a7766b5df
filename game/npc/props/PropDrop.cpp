/*
 * Moves a released load along its spline, with gravity off until it hits somebody or lands.
 * Without a spline, gravity takes it at once.
 */
#include "game/npc/props/PropDrop.h"

#include "engine/physics/Rigidbody.h"
#include "game/npc/SplineAnimator.h"

namespace {

constexpr float kSettleSeconds = 0.2f;

}  // namespace

void PropDrop::OnFrame() {
  if (!isSpline || !_spline) return;
  // With the curve at 1 and the default values, the speed grows from 1 to 6 within a second.
  speed += speedCurve.Evaluate(clampedParam) * accelerate * Time().Delta();
  clampedParam = StepAlong(*_spline, Object(), speed * Time().Delta(), SplineWrap::Clamp);
  if (clampedParam == 1) isSpline = false;
}

void PropDrop::ShowRing() { PlayRing(kDangerRing, ScaleForRadius(panicRadius)); }

void PropDrop::Release() {
  isSpline = true;
  body->useGravity = !_spline;
}

void PropDrop::OnCrushed() {
  isSpline = false;
  body->useGravity = true;
  body->AddForce(Vec3::Up * bounceForce, ForceMode::Impulse);
}

void PropDrop::OnLanded() {
  isSpline = false;
  After(Wait::Seconds(kSettleSeconds), [this] { body->useGravity = true; });
}
