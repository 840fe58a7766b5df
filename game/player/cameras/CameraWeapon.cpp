/*
 * Switches the gun's camera on and off as notifications come in. Each handler sets the state
 * outright, so the latest one wins; isCutAway alone outlasts them, and only SetWeaponVisable heeds
 * it.
 */
#include "game/player/cameras/CameraWeapon.h"

#include "engine/scene/SceneObject.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/core/notifications/AgentPlayerDie.h"
#include "game/core/notifications/AgentPlayerRevive.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PlayerViewChanged.h"
#include "game/core/notifications/PvpPlayerDie.h"
#include "game/player/PlayerController.h"

void CameraWeapon::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  SetLive(CurrentMode().rules.showsGunBeforePlay);
  SetCameraDepth(CameraDepth::kWeapon);
  // Clearing depth alone keeps the world's picture, drawn earlier at kWorld, and lets the gun
  // cover it however near a wall is.
  SetClear(CameraClear::Depth);
  SetFieldOfView(ConstsHelper::FOVDefault);

  EngineNotifications::MissionStateChanged.Add(this, &CameraWeapon::MissionStateChangedCallback);
  EngineNotifications::PvpPlayerDie.Add(this, &CameraWeapon::Hide);
  EngineNotifications::AgentPlayerDie.Add(this, &CameraWeapon::Hide);
  EngineNotifications::AgentPlayerRevive.Add(this, &CameraWeapon::Show);
  EngineNotifications::PlayerViewChanged.Add(this, &CameraWeapon::PlayerViewChangedCallback);
}

void CameraWeapon::OnStart() {
  if (auto* const player = Object().FindAbove<PlayerController>()) {
    player->occupationChanged.Add(this, &CameraWeapon::OccupationChangedCallback);
  }
}

void CameraWeapon::Show() {
  const auto* const player = Object().FindAbove<PlayerController>();
  // With no player above it, the camera simply goes live.
  SetLive(!player || player->Occupation() == PlayerOccupation::Weapon);
}

void CameraWeapon::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  if (oldState == Briefing && curState == Sniping) Show();
  // Any entry into Sniping lifts the block, but only one from Briefing also shows the gun.
  if (curState == Sniping) isCutAway = false;
  if (oldState == Sniping && FilmsEnd(curState)) {
    // From here SetWeaponVisable(true) has no effect until Sniping returns.
    isCutAway = true;
    Hide();
  }
}
