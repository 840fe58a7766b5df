// The member of `GameController` that needs to know a mission.
#include "game/combat/MissionCtrl.h"
#include "game/core/GameController.h"

void GameController::ClearMission() {
  if (missionCtrl) Destroy(missionCtrl->Object());
}
