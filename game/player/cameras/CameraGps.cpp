#include "game/player/cameras/CameraGps.h"

void CameraGps::OnCreate() {
  CameraBase::OnCreate();
  SetCameraDepth(CameraDepth::kKill);
  SetClear(CameraClear::Depth);
}

void CameraGps::OnLateFrame() {
  if (cameraPlayer) Follow(*cameraPlayer);
}

void CameraGps::Init(CameraBase& sniperCamera) {
  cameraPlayer = &sniperCamera;
  SetLive(false);
}
