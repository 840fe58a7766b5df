#pragma once

#include "game/core/MissionState.h"
#include "game/player/cameras/CameraBase.h"

// Watches the last target die when no bullet killed it. It takes over when the mission enters DeathCam, and passes the
// mission at once.
class CameraDeath : public CameraBase {
 public:
  Vec3 offsetTrans;     // from the target, in the world
  float timeScale = 1;  // while it watches
  int frame = 20;       // how many frames that lasts

  CameraDeath() : CameraBase(CameraType::Kill) {}

  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override { EndSlowMotion(); }

  void SetTarget(SceneObject* target) { targetTrans = target; }

 private:
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void Watch(const SceneObject& target);
  void EndSlowMotion();

  Ref<SceneObject> targetTrans;
  bool slowMotion = false;

  DESCRIBE(CameraDeath, (CameraBase), offsetTrans, timeScale, frame)
};
