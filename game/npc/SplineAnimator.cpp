/*
 * Moves an object along a spline by its own facing, so the rotation set in one step also steers
 * the next.
 */
#include "game/npc/SplineAnimator.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

float StepAlong(const Spline& path, SceneObject& object, float metres, SplineWrap wrap) {
  constexpr float kTurnsUntil = 0.95f;
  const float parameter = WrapParameter(path.NearestParameter(object.Position() + object.Forward() * metres), wrap);
  object.SetPosition(path.PositionAt(parameter));
  if (parameter < kTurnsUntil) object.SetRotation(path.OrientationAt(parameter));
  return parameter;
}

void SplineAnimator::OnFrame() {
  // Without a spline it stays put, and clampedParam keeps its last value.
  if (spline) clampedParam = StepAlong(*spline, Object(), realSpeed * Time().Delta(), wrapMode);
}
