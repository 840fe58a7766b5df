#include "game/player/cameras/CameraMove.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/core/ConstsHelper.h"
#include "game/core/Layers.h"
#include "game/core/notifications/PlayerViewChanged.h"

namespace {

constexpr Vec3 kBehindThePlayer{0, 0.8f, -2.8f};
constexpr float kDamper = 10;

}  // namespace

void CameraMove::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  SetFieldOfView(ConstsHelper::FOVDefault);
  SetCameraDepth(CameraDepth::kWorld);
  SetClear(CameraClear::Skybox);
  EngineNotifications::PlayerViewChanged.Add(this, &CameraMove::TakeView);
}

void CameraMove::OnFrame() {
  if (!active || !breathingSetting.IsStart()) return;
  breathingSetting.DoBreathing(targetAngles, Time().Delta());
  currentAngles = Lerp(currentAngles, targetAngles, kDamper * Time().Delta());
  Object().SetLocalAngles({currentAngles.x, currentAngles.y, 0});
}

void CameraMove::Apply(bool apply, PlayerView view) {
  active = apply;
  SetLive(apply);
  TakeView(view);
}

void CameraMove::TakeView(PlayerView view) {
  currentAngles = targetAngles = {};
  Object().SetLocalPose(view == PlayerView::Third ? kBehindThePlayer : Vec3::Zero, {});
  const LayerMask world = *CullingMaskOf(type);
  if (camera) camera->cullingMask = view == PlayerView::Third ? world | LayerMask::Of({Layer_Player}) : world;
  if (view == PlayerView::First) {
    StartBreathing();
  } else {
    EndBreathing();
  }
}
