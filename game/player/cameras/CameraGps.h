#pragma once

#include "game/player/cameras/CameraBase.h"

// Draws what the GPS gadget reveals, through walls, with the sniper's zoom.
class CameraGps : public CameraBase {
 public:
  CameraGps() : CameraBase(CameraType::Gps) {}

  void OnCreate() override;
  void OnLateFrame() override;

  // It is off afterwards, until the gadget calls `SetLive`.
  void Init(CameraBase& sniperCamera);

 private:
  Ref<CameraBase> cameraPlayer;
};
