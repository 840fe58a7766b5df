/*
 * Passes the settings of a game camera on to the engine camera that OnCreate finds beside it, and
 * measures what that one sees. The static methods work without an instance: they go through the
 * renderer's cameras to learn which view has replaced the sniper's. A shake outlives the call that
 * starts it, so its callback is kept in a member until the tween ends.
 */
#include "game/player/cameras/CameraBase.h"

#include <cmath>
#include <utility>

#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Tweener.h"
#include "game/core/ConstsHelper.h"
#include "game/effects/HighlightingMgr.h"

namespace {

constexpr int kUsualVibrato = 10;

}  // namespace

const CameraBase* CameraBase::LiveStandIn() {
  using enum CameraType;
  const CameraBase* remote = nullptr;
  for (const Camera* const live : Rendering().Cameras()) {
    const auto* const view = live->Object().Find<CameraBase>();
    if (!view) continue;
    // A kill or race camera wins at once, wherever it is in the list. A remote one is only
    // remembered, and the last of several counts.
    if (view->type == Kill || view->type == Racing) return view;
    if (view->type == Monitor || view->type == UavMonitor || view->type == UavGatling) remote = view;
  }
  return remote;
}

bool CameraBase::FilmsEnd(MissionState state) {
  if (state == MissionState::KillCam || state == MissionState::DeathCam) return true;
  const CameraBase* const standIn = LiveStandIn();
  return state == MissionState::Fail && standIn &&
         (standIn->type == CameraType::Kill || standIn->type == CameraType::UavGatling);
}

void CameraBase::OnCreate() {
  camera = Object().Find<Camera>();
  if (!camera) return;
  // A type without a mask of its own keeps the one the engine camera already has.
  camera->cullingMask = CullingMaskOf(type).value_or(camera->cullingMask);
  camera->films = type == CameraType::Kill || type == CameraType::CG;
}

void CameraBase::SetLive(bool live) {
  if (camera) camera->SetEnabled(live);
}

float CameraBase::FieldOfView() const { return camera ? camera->fieldOfView : ConstsHelper::FOVDefault; }

// At 60 degrees and 10 metres: 2 * tan(30°) * 10, about 11.5 metres.
float CameraBase::HeightAt(float distance) const { return 2 * std::tan(Radians(FieldOfView() / 2)) * distance; }

void CameraBase::SetFieldOfView(float degrees) {
  if (camera) camera->fieldOfView = degrees;
}

void CameraBase::SetClippingPanels(float nearClipPlane, float farClipPlane) {
  if (!camera) return;
  camera->nearClipPlane = nearClipPlane;
  camera->farClipPlane = farClipPlane;
}

void CameraBase::SetCameraDepth(float depth) {
  if (camera) camera->depth = depth;
}

void CameraBase::SetClear(CameraClear clear) {
  if (camera) camera->clear = clear;
}

float CameraBase::GetDis(Vec3 position) const {
  if (!camera) return kInfinity;
  const Vec3 offset = camera->WorldToScreenPoint(position) - camera->ViewportToScreenPoint({0.5f, 0.5f, 0});
  // The z of a screen point is depth rather than pixels, so it stays out of the length.
  return Length(Vec2{offset.x, offset.y});
}

bool CameraBase::CheckInView(Vec3 position, float width, float height) const {
  if (!camera) return false;
  const Vec3 seen = camera->WorldToViewportPoint(position);
  // A width of 0.5 admits x from 0.25 to 0.75.
  return std::abs(seen.x - 0.5f) <= width / 2 && std::abs(seen.y - 0.5f) <= height / 2;
}

void CameraBase::DoShake(const Shake& shake, std::function<void()> complete) {
  // Stored before the check below, so it is kept even if this shake doesn't play. It replaces a
  // callback that still waits; an empty one leaves that in place.
  if (complete) shakeComplete = std::move(complete);
  if (!camera || shake.duration <= 0 || shake.eulerAngle == Vec3::Zero) return;

  Tweens()
      .ShakeRotation(Object(), shake.duration, shake.eulerAngle, shake.vibrato > 0 ? shake.vibrato : kUsualVibrato)
      .SetClock(TimeBase::Real)
      .OnComplete([self = Ref(this)] {
        // The member is emptied before the call, so the callback runs once and may itself start a
        // shake with a new one. The camera may be gone by then, hence the test of `self`.
        if (self && self->shakeComplete) std::exchange(self->shakeComplete, {})();
      });
}

void CameraBase::DrawOutlines() {
  HighlightingMgr::Instance().InitHighlightingEffect(Object(), /*downsampling=*/0, /*iterations=*/1, /*minSpread=*/1,
                                                     /*spread=*/0.5f, /*intensity=*/0.5f);
}

void CameraBase::Follow(const CameraBase& source) {
  Object().SetPose(source.Object().Position(), source.Object().Rotation());
  SetFieldOfView(source.FieldOfView());
}
