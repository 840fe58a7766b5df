#pragma once

#include "game/core/MissionState.h"
#include "game/player/PlayerOccupation.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/PlayerView.h"

// Draws the gun in the player's hands over the world, so that it never pokes into a wall. Outside PVP it is off until
// the briefing is over, and so it is while he is busy with his pad.
class CameraWeapon : public CameraBase {
 public:
  inline static Ref<CameraWeapon> Instance;

  CameraWeapon() : CameraBase(CameraType::Weapon) {}

  void OnCreate() override;
  void OnStart() override;

  void SetWeaponVisable(bool visible) { SetLive(visible && !isCutAway); }

 private:
  void Show();
  void Hide() { SetLive(false); }
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);
  void OccupationChangedCallback(PlayerOccupation occupation) { SetLive(occupation == PlayerOccupation::Weapon); }
  void PlayerViewChangedCallback(PlayerView view) { SetLive(view == PlayerView::First); }

  bool isCutAway = false;  // to the kill or death camera, while the gun goes on with its bolt
};
