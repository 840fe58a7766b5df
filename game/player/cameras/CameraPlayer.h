#pragma once

#include <functional>

#include "game/core/ConstsHelper.h"
#include "game/core/MissionState.h"
#include "game/player/PlayerOccupation.h"
#include "game/player/cameras/BreathingSetting.h"
#include "game/player/cameras/CameraTurning.h"
#include "game/player/cameras/FineAim.h"
#include "game/player/cameras/RecoilSetting.h"
#include "game/player/weapons/WeaponState.h"

class NightVision;
class PlayerController;

// The sniper's view, over the rifle and through its scope. It kicks with each shot and sways with the breath. Its pivot
// carries the `PlayerController`.
class CameraPlayer : public CameraTurning {
 public:
  inline static Ref<CameraPlayer> Instance;

  Ref<NightVision> nightVision;

  float lockRotateSpeed = 5;
  float lockTargetOffsetY = 0.5f;
  float lockKeepDis = 6;

  CameraPlayer() : CameraTurning(CameraType::Player) {}

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  // ---- The scope. `value` is that of the zoom bar, 0 to 1.
  void SetFoVWithBar(float value);
  // About the cross, or the middle of a photo's frame.
  void Zoom(float fieldOfView);
  void SetMirrorSensitivity(float value);
  // The moment in which the eye finds its focus.
  void HandlePostEffect_GaussianBlur(bool show);

  // These two start only while the player is sniping with the scope up.
  void StartBreathing();
  void StartRecoil();
  void EndBreathing() { breathingSetting.EndBreathing(); }
  // For trying a gun's sway: starts it for Open and ends it for Down, whatever the mission does.
  void StartTestBreathing(WeaponState state);

  // Turns it as a finger's drag would; in a match a little further up and down.
  void AroundByMouseInput(Vec2 direction);

  // Before he takes up his gun: a match fits this scope to it, if its own is weaker.
  void LendScope(int level) { lentScope = level; }
  // By how much it magnifies more than his own.
  float LentMagnification() const { return lentMagnification; }

  // Flies for a second to where one sees the target well, and calls back on arrival. The player never turns the view
  // again.
  void LockTarget(SceneObject& target, std::function<void()> callback);

 private:
  PlayerController* Player() const;
  bool IsScopeUp() const;
  bool CheckCtrlAble() const;

  void TakeGun();
  void FollowDrags();
  Vec2 Limited(Vec2 angles) const override;
  void Turn();
  Vec3 LockPoint() const;
  void FlyToLock();

  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void OccupationChangedCallback(PlayerOccupation occupation);
  void PvpPlayerDieCallback();
  void AgentPlayerDieCallback();
  void NightVisionCallback(bool open);

  FineAim fineAim;
  BreathingSetting breathingSetting;
  RecoilSetting recoilSetting;
  int lentScope = 0;
  float lentMagnification = 1;
  float minFOV = ConstsHelper::FOVMin.front();
  float minSensitivity = ConstsHelper::SensitivityMin.front();
  bool updateRot = true;

  Ref<SceneObject> lockTarget;
  std::function<void()> lockCallback;
  Vec3 lockPlace;
  float lockMoveSpeed = 1;

  DESCRIBE(CameraPlayer, (CameraTurning), nightVision, lockRotateSpeed, lockTargetOffsetY, lockKeepDis)
};
