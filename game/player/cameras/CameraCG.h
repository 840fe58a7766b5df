#pragma once

#include "game/player/cameras/CameraBase.h"

// The camera of a cut-scene. The first light below it, or else one that it makes, lights the cut-scene's actors only.
class CameraCG : public CameraBase {
 public:
  CameraCG() : CameraBase(CameraType::CG) {}

  void OnCreate() override;
  void OnStart() override;
};
