#include "game/player/cameras/CameraSpecial.h"

#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/player/cameras/CameraPlayer.h"

namespace {

const CameraBase* LiveKillCamera() {
  for (const Camera* const camera : Rendering().Cameras()) {
    const auto* const kind = camera->Object().Find<CameraBase>();
    if (kind && kind->type == CameraType::Kill) return kind;
  }
  return nullptr;
}

}  // namespace

void CameraSpecial::OnCreate() {
  CameraBase::OnCreate();
  SetCameraDepth(CameraDepth::kWeapon);
  SetClear(CameraClear::Depth);
}

void CameraSpecial::OnLateFrame() {
  if (!CameraPlayer::Instance) return;
  const CameraBase* const kill = LiveKillCamera();
  Follow(kill ? *kill : *CameraPlayer::Instance);
}
