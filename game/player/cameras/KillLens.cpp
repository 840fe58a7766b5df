/*
 * Aims the camera afresh at each LookAt and lays the current jolt over that rotation, so a jolt
 * advances only by the seconds given there.
 */
#include "game/player/cameras/KillLens.h"

#include <algorithm>

#include "engine/base/Random.h"

void KillLens::Jolt(const CameraBase::Shake& shake) {
  constexpr int kUsualVibrato = 10;
  constexpr float kRandomness = 90;
  // Leaves a running jolt alone, and keeps zero out of the division in LookAt.
  if (shake.duration <= 0) return;
  jolt.emplace(shake.duration, shake.eulerAngle, shake.vibrato > 0 ? shake.vibrato : kUsualVibrato, kRandomness,
               Random());
  joltSeconds = shake.duration;
  joltAge = 0;
}

void KillLens::LookAt(Vec3 place, Vec3 point, float roll, float seconds) {
  viewPoint = point;
  joltAge += seconds;
  const Vec3 jolted = jolt && joltAge < joltSeconds ? jolt->OffsetAt(joltAge / joltSeconds) : Vec3::Zero;
  // Zoom would enlarge the jolt: narrowed from 60 degrees to 15, a jolt of 2 degrees shrinks to
  // 0.5. A wider view doesn't strengthen it.
  const float magnified = usualFieldOfView / std::max(FieldOfView(), 1.0f);
  camera.Object().SetPose(place, Quat::LookRotation(point - place) *
                                     Quat::Euler(jolted / std::max(magnified, 1.0f) + Vec3{0, 0, roll * side}));
}

void KillLens::SetFieldOfView(float degrees) {
  constexpr float kWidest = 100;
  camera.SetFieldOfView(std::min(degrees, kWidest));
}
