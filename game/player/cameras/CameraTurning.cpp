/*
 * Turns a camera smoothly towards wished angles, pitch in x and yaw in y, in degrees. Drags and
 * `TurnToAll` set `targetAngles` within the two ranges, and `SetTransRotation` lets
 * `CurrentAngles` catch up and writes them to the object. `ResetCamTransform` comes first, as it
 * takes both from the pose the camera has. `ZoomAbout` moves both at once, so that a point of the
 * picture stays put.
 */
#include "game/player/cameras/CameraTurning.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "game/core/GameManager.h"

void CameraTurning::ShowWorld(float farPlane) {
  constexpr float kNearPlane = 0.1f;
  SetCameraDepth(CameraDepth::kWorld);
  SetClear(CameraClear::Skybox);
  if (!overrideClipPlans) SetClippingPanels(kNearPlane, farPlane);
}

void CameraTurning::ResetCamTransform(Mount mount) {
  if (SceneObject* const pivot = Object().Parent()) TakeOverTurn(*pivot, mount);
  const Vec3 angles = Object().LocalAngles();
  // Signed, so that 350 degrees become -10 and can be compared with the ranges.
  CurrentAngles = targetAngles = {DeltaAngle(0, angles.x), DeltaAngle(0, angles.y)};
  // The ranges move along with the view: -20 to 20 becomes -10 to 30 for a pitch of 10. A second
  // call shifts them again.
  verticalRange = verticalRange.ShiftedBy(targetAngles.x);
  horizontalRange = horizontalRange.ShiftedBy(targetAngles.y);
}

// Leaves the view as it is.
void CameraTurning::TakeOverTurn(SceneObject& pivot, Mount mount) {
  if (mount == Mount::Moving) {
    Object().SetLocalAngles(Object().LocalAngles() + pivot.LocalAngles());
    pivot.SetLocalRotation({});
    return;
  }

  // Read before anything above the camera moves, since the poses set below would change them.
  const Vec3 eye = Object().Position();
  const Quat view = Object().Rotation();
  if (pivot.Parent()) pivot.Parent()->SetLocalPose(Vec3::Zero, {});
  pivot.SetPose(eye, {});
  Object().SetLocalPose(Vec3::Zero, view);
}

void CameraTurning::ListenToDrags(FingerTouchController::Callbacks callbacks) {
  UseNormalSensitivity();
  touchCtrl = &Object().Add<FingerTouchController>();
  touchCtrl->Init(std::move(callbacks));
}

float CameraTurning::Sensitivity() const {
  const GameManager& settings = GameManager::Instance();
  return scopeShare ? *scopeShare * settings.SensitivityScope() : settings.SensitivityNormal();
}

void CameraTurning::AroundByMobileInput(Vec2 direction) { targetAngles = Limited(Dragged(direction)); }

Vec2 CameraTurning::Dragged(Vec2 direction) const {
  const float upwards = GameManager::Instance().YAxis() ? -direction.y : direction.y;
  return targetAngles + Vec2{-upwards, direction.x} * Sensitivity();
}

Vec2 CameraTurning::Limited(Vec2 angles) const {
  return {verticalRange.Clamped(angles.x), horizontalRange.Clamped(angles.y)};
}

void CameraTurning::TurnToAll(std::span<const Vec3> places) {
  if (places.empty()) return;
  constexpr float kFar = 1e3f;
  const SceneObject* const pivot = Object().Parent();
  const Quat toPivot = pivot ? Inverse(pivot->Rotation()) : Quat();  // a drone's may be turned
  Vec2 least{kFar, kFar};
  Vec2 most = -least;
  for (const Vec3 place : places) {
    const Vec3 turn = Quat::LookRotation(toPivot * (place - Object().Position())).EulerAngles();
    // Yaw is unwrapped about the present target. From 170 degrees, a place at -170 counts as 190,
    // and the middle of the two is 180 instead of 0.
    const Vec2 angles{DeltaAngle(0, turn.x), targetAngles.y + DeltaAngle(targetAngles.y, turn.y)};
    least = {std::min(least.x, angles.x), std::min(least.y, angles.y)};
    most = {std::max(most.x, angles.x), std::max(most.y, angles.y)};
  }
  targetAngles = Limited((least + most) / 2);
}

void CameraTurning::ZoomAbout(Vec2 point, float fieldOfView) {
  const auto wayToPoint = [&] {
    const Vec2 fromMiddle = (point * 2 - Vec2{1, 1}) * std::tan(Radians(FieldOfView()) / 2);
    return Normalize(Vec3{fromMiddle.x * (camera ? camera->Aspect() : 1), fromMiddle.y, 1});
  };
  // Has to be taken before the new field of view is set, as `wayToPoint` reads the current one.
  const Vec3 before = wayToPoint();
  SetFieldOfView(fieldOfView);
  const Vec3 now = wayToPoint();

  // The angles under which the way that it was takes the place of the way that it is.
  const auto turned = [&](Vec2 angles) {
    const Vec3 seen = Quat::Euler(angles.x, angles.y, 0) * before;
    // Yaw doesn't change the height of a direction, so the pitch follows from the height alone,
    // and the yaw then closes what is left.
    const float pitch = std::atan2(now.y, now.z) - std::asin(seen.y / std::hypot(now.y, now.z));
    const Vec3 pitched = Quat::Euler(Degrees(pitch), 0, 0) * now;
    const float yaw = Degrees(std::atan2(seen.x, seen.z) - std::atan2(pitched.x, pitched.z));
    return Vec2{Degrees(pitch), angles.y + DeltaAngle(angles.y, yaw)};
  };
  targetAngles = Limited(turned(targetAngles));
  // Turned as well, and without the limits, or the point would drift while the view catches up.
  CurrentAngles = turned(CurrentAngles);
  Object().SetLocalAngles({CurrentAngles.x, CurrentAngles.y, 0});
}

void CameraTurning::SetTransRotation() {
  // A plain blend goes the short way round only because yaw is kept unwrapped wherever these
  // angles are set.
  CurrentAngles = Lerp(CurrentAngles, targetAngles, CatchUpShare(damper, Time().Delta()));
  Object().SetLocalAngles({CurrentAngles.x, CurrentAngles.y, 0});
}
