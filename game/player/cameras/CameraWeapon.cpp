#include "game/player/cameras/CameraWeapon.h"

#include "game/core/ConstsHelper.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameMode.h"

void CameraWeapon::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  SetLive(CurrentMode().rules.showsGunBeforePlay);
  SetCameraDepth(CameraDepth::kWeapon);
  SetClear(CameraClear::Depth);
  SetFieldOfView(ConstsHelper::FOVDefault);

  EngineNotifications::MissionStateChanged.Add(this, &CameraWeapon::MissionStateChangedCallback);
  EngineNotifications::PvpPlayerDie.Add(this, &CameraWeapon::Hide);
  EngineNotifications::AgentPlayerDie.Add(this, &CameraWeapon::Hide);
  EngineNotifications::AgentPlayerRevive.Add(this, &CameraWeapon::Show);
  EngineNotifications::PlayerViewChanged.Add(this, &CameraWeapon::PlayerViewChangedCallback);
}

void CameraWeapon::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  if (oldState == Briefing && curState == Sniping) Show();
  if (oldState == Sniping && (curState == DeathCam || curState == KillCam)) Hide();
}
