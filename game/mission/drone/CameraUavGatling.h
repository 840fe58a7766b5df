#pragma once

#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/CameraTurning.h"
#include "game/player/cameras/RecoilSetting.h"

class UavGatling;

// The view along the drone's gatling. It turns by drags, and sways with the drone while no finger holds it.
class CameraUavGatling : public CameraTurning {
 public:
  Ref<UavGatling> target;
  BreathingSetting breathingSetting;
  RecoilSetting recoilSetting;

  CameraUavGatling() : CameraTurning(CameraType::UavGatling) {}

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // `bar` is the zoom bar's value, 0 to 1.
  void SetFoVWithBar(float bar);
  void SetMirrorSensitivity(float bar);
  // A step of at most so many degrees, while no finger holds the view.
  void TurnTowards(std::span<const Vec3> places, float degrees);
  // For a gun of single shots. The gatling only makes the picture tremble.
  void StartRecoil();

 private:
  DESCRIBE(CameraUavGatling, (CameraTurning), target, breathingSetting, recoilSetting)
};
