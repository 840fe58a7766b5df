#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/mission/MissionState.h"

// The base of every mode's controller. One sits on the root of each mission; the rest of the game reaches it through
// `GameController::missionCtrl`.
class MissionCtrl : public Component {
 public:
  void OnCreate() override;

  virtual std::string GetMissionID() const = 0;

  MissionState CurMissionState() const { return curMissionState; }
  // The only way to move the mission on; raises `MissionStateChanged`.
  void SetCurMissionState(MissionState state);

 private:
  MissionState curMissionState = MissionState::None;
};
