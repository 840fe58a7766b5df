#pragma once

#include <functional>

#include "game/core/ConstsHelper.h"
#include "game/core/MissionState.h"
#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/PropProbe.h"
#include "game/player/cameras/Range.h"
#include "game/player/cameras/RecoilSetting.h"

class FingerTouchController;
class NightVision;
class PlayerController;

// The sniper's view, over the rifle and through its scope. It turns by drags within a cone around the direction that it
// starts in, kicks with each shot and sways with the breath.
//
// It is a child of the pivot, which carries the `PlayerController` and has a parent of its own. A level places and
// turns that parent; at its start the camera takes the turn over. Angles are (pitch, yaw) in degrees.
class CameraPlayer : public CameraBase {
 public:
  inline static Ref<CameraPlayer> Instance;

  bool overrideClipPlans = false;  // keep the engine camera's planes
  Range verticalRange{-20, 20};    // authored around the starting direction
  Range horizontalRange{-45, 45};
  float damper = 10;  // how fast the view follows the wanted angles, per second
  Ref<NightVision> nightVision;

  float lockRotateSpeed = 5;
  float lockTargetOffsetY = 0.5f;
  float lockKeepDis = 6;

  Vec2 CurrentAngles;

  CameraPlayer() : CameraBase(CameraType::Player) {}

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  // ---- The scope. `value` is that of the zoom bar, 0 to 1.
  void SetFoVWithBar(float value);
  void SetMirrorSensitivity(float value);
  // Degrees for a unit of drag.
  void SetSensitivity(float value) { sensitivity = value; }
  // The moment in which the eye finds its focus.
  void HandlePostEffect_GaussianBlur(bool show);

  // These two start only while the player is sniping with the scope up.
  void StartBreathing();
  void StartRecoil();
  void EndBreathing() { breathingSetting.EndBreathing(); }

  // Flies toward the target for about a second, and calls back on arrival. The player never turns the view again.
  void LockTarget(SceneObject& target, std::function<void()> callback);

 private:
  PlayerController* Player() const;
  bool IsScopeUp() const;
  bool CheckCtrlAble() const;

  void ResetCamTransform();
  void TakeGun();
  void ListenToDrags();
  void AroundByMobileInput(Vec2 direction);
  float FineAimShare(Vec2 direction) const;
  void Turn();
  Vec3 LockPoint() const;
  void FlyToLock();

  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void PvpPlayerDieCallback();
  void AgentPlayerDieCallback();
  void NightVisionCallback(bool open);

  Ref<FingerTouchController> touchCtrl;
  PropProbe propProbe;
  BreathingSetting breathingSetting;
  RecoilSetting recoilSetting;
  float minFOV = ConstsHelper::FOVMin.front();
  float minSensitivity = ConstsHelper::SensitivityMin.front();
  float sensitivity = 1;
  Vec2 targetAngles;
  bool updateRot = true;

  Ref<SceneObject> lockTarget;
  std::function<void()> lockCallback;
  float lockMoveSpeed = 1;

  DESCRIBE(CameraPlayer, (CameraBase), overrideClipPlans, verticalRange, horizontalRange, damper, nightVision,
           lockRotateSpeed, lockTargetOffsetY, lockKeepDis)
};
