/*
 * Fits the player's drone into a remote phase. On creation it adds the judge for the drone's mode
 * and passes the task when that judge's event is raised. The pad's animations get the `done`
 * callbacks, and `Engage` opens and closes the drone's mode.
 */
#include "game/mission/drone/DronePhase.h"

#include <utility>

#include "game/mission/MainController.h"
#include "game/mission/drone/UAVGatlingJudgeCtrl.h"
#include "game/mission/surveillance/MonitorJudgeCtrl.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"
#include "game/player/pad/UavMgr.h"

void DronePhase::OnCreate() {
  MainController& mission = Mission();
  if (mission.GetUavMode() == UavMode::Gatling) {
    // The judge is also kept on the mission, where `UavGatling` asks it for the targets left.
    mission.gatlingJudgeCtrl = &Object().Add<UAVGatlingJudgeCtrl>();
    mission.gatlingJudgeCtrl->Init(mission, mission.gatlingPassElements);
    UavMgr::Pass.Add(this, [this] { TaskPassed(); });
  } else {
    mission.monitorJudgeCtrl = &Object().Add<MonitorJudgeCtrl>();
    mission.monitorJudgeCtrl->Init(mission.monitorPassElements);
    MonitorMgr::Pass.Add(this, [this] { TaskPassed(); });
  }
}

void DronePhase::TakeOutPad(Callback done) { Player().PlayEngineUAVAim(std::move(done)); }

void DronePhase::PutAwayPad(Callback done) { Player().PlayEngineUAVOFFAim(std::move(done)); }

// A mode opens and closes only while the drone is engaged.
void DronePhase::Engage(bool open) {
  // The player must already have a drone, as `m_Uav` is dereferenced unchecked.
  UavBase& drone = *Player().m_Uav;
  if (open) Player().EngineUav(true);
  drone.RaiseModeChanged(open ? drone.default_Mode : UavMode::None);
  if (!open) Player().EngineUav(false);
}
