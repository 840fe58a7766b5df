#pragma once

#include "game/core/MissionState.h"
#include "game/player/cameras/CameraBase.h"

// Watches the last target die when no bullet killed it. It takes over when the mission enters DeathCam, and passes the
// mission at once. One who dies in a wreck is followed for as long as that rolls.
class CameraDeath : public CameraBase {
 public:
  Vec3 offsetTrans;     // from the target, in the world
  float timeScale = 1;  // while it watches
  int frame = 20;       // how many frames that lasts

  CameraDeath() : CameraBase(CameraType::Kill) {}

  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;
  void OnDestroy() override { EndSlowMotion(); }

  void SetTarget(SceneObject* target, bool inWreck = false);

 private:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void Watch(const SceneObject& target);
  void EndSlowMotion();

  Ref<SceneObject> targetTrans;
  bool isInWreck = false;
  Vec3 watched;
  Vec3 offset;  // from there to the camera
  bool slowMotion = false;

  DESCRIBE(CameraDeath, (CameraBase), offsetTrans, timeScale, frame)
};
