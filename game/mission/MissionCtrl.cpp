#include "game/mission/MissionCtrl.h"

#include "game/core/EngineNotifications.h"
#include "game/core/GameController.h"

void MissionCtrl::OnCreate() { GameController::Instance().missionCtrl = this; }

void MissionCtrl::SetCurMissionState(MissionState state) {
  if (state == curMissionState) return;
  EngineNotifications::RaiseMissionStateChanged(std::exchange(curMissionState, state), state);
}
