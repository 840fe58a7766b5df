/*
 * Ties the level's fixed cameras to the mission and says which one is in use. `OnCreate` numbers
 * them and adds their judge, `Engage` opens and closes the view with its panel, and
 * `ChangeMonitor` steps through them while it is open. The monitors learn of this by events, and
 * ask `CurMonitor` in return.
 */
#include "game/mission/surveillance/SurveillancePhase.h"

#include <utility>

#include "game/mission/MainController.h"
#include "game/mission/surveillance/Monitor.h"
#include "game/mission/surveillance/MonitorJudgeCtrl.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/player/PlayerController.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/MonitorPanel.h"

SurveillancePhase* SurveillancePhase::Current() {
  return MainController::Instance ? MainController::Instance->remotePhase.As<SurveillancePhase>() : nullptr;
}

void SurveillancePhase::OnCreate() {
  MainController& mission = Mission();
  for (int index = 0; index < GetMonitorCount(); ++index) mission.monitorList[index]->Init(index);
  mission.monitorJudgeCtrl = &Object().Add<MonitorJudgeCtrl>();
  // `Init` takes the rules by value, so the mission keeps its own.
  mission.monitorJudgeCtrl->Init(mission.monitorPassElements);
  MonitorMgr::Pass.Add(this, [this] { TaskPassed(); });
}

// The index outlasts the closing of the view, so the next opening starts with the same camera.
Monitor* SurveillancePhase::CurMonitor() const {
  return monitorState ? Mission().monitorList[curMonitorId].Get() : nullptr;
}

int SurveillancePhase::GetMonitorCount() const { return static_cast<int>(Mission().monitorList.size()); }

void SurveillancePhase::ChangeMonitor(int step) {
  if (!monitorState) return;
  // The count is added because `%` keeps the sign of a negative number: from 0 by -1 among 3
  // cameras, (0 - 1 + 3) % 3 is 2.
  curMonitorId = (curMonitorId + step + GetMonitorCount()) % GetMonitorCount();
  MonitorMgr::MonitorChanged(curMonitorId);
}

void SurveillancePhase::TakeOutPad(Callback done) { Player().PlayEngineMonitorONAim(std::move(done)); }

void SurveillancePhase::PutAwayPad(Callback done) { Player().PlayEngineMonitorOFFAim(std::move(done)); }

void SurveillancePhase::Engage(bool open) {
  // Set before the event: the monitors ask `CurMonitor` while they handle it, and on opening would
  // get null and stay off.
  monitorState = open;
  MonitorMgr::MonitorState(open);
  if (open) {
    FairyUIManager::Instance().ShowPanelNew(PanelName::MonitorPanel);
  } else {
    FairyUIManager::Instance().DestroyPanel(PanelName::MonitorPanel);
  }
}
