// The member of `GameController` that needs to know a mission.
#include "game/core/GameController.h"
#include "game/mission/MissionCtrl.h"

void GameController::ClearMission() {
  if (missionCtrl) Destroy(missionCtrl->Object());
}
