#include "game/player/cameras/CameraSpecial.h"

#include "engine/scene/SceneObject.h"
#include "game/player/cameras/CameraPlayer.h"

void CameraSpecial::OnCreate() {
  CameraBase::OnCreate();
  SetCameraDepth(CameraDepth::kWeapon);
  SetClear(CameraClear::Depth);
}

void CameraSpecial::OnLateFrame() {
  if (!CameraPlayer::Instance) return;
  const CameraBase* const standIn = LiveStandIn();
  Follow(standIn ? *standIn : *CameraPlayer::Instance);
}
