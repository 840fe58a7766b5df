#include "game/player/cameras/CameraTurning.h"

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
  CurrentAngles = targetAngles = {DeltaAngle(0, angles.x), DeltaAngle(0, angles.y)};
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

void CameraTurning::SetTransRotation() {
  CurrentAngles = Lerp(CurrentAngles, targetAngles, CatchUpShare(damper, Time().Delta()));
  Object().SetLocalAngles({CurrentAngles.x, CurrentAngles.y, 0});
}
