#pragma once

#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/CameraTurning.h"

class UavGatling;

// The view along the drone's gatling. It turns by drags, and sways with the drone while no finger holds it.
class CameraUavGatling : public CameraTurning {
 public:
  Ref<UavGatling> target;
  BreathingSetting breathingSetting;

  CameraUavGatling() : CameraTurning(CameraType::UavGatling) {}

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // `bar` is the zoom bar's value, 0 to 1.
  void SetFoVWithBar(float bar);
  void SetMirrorSensitivity(float bar);

 private:
  DESCRIBE(CameraUavGatling, (CameraTurning), target, breathingSetting)
};
