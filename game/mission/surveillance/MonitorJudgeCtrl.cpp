/*
 * Decides when a surveillance task is done. `Init` takes the rules, and `OnStart` ties the judge
 * to changes of the target and to successful hacks. At each of these it tests the rules anew, from
 * what `MonitorMgr` and the props remember, and keeps no count of its own. When all hold, `isPass`
 * stays set until another `Init`.
 */
#include "game/mission/surveillance/MonitorJudgeCtrl.h"

#include <algorithm>
#include <utility>

#include "game/core/EventsManager.h"
#include "game/mission/MainController.h"
#include "game/mission/TargetTests.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/npc/props/PropBase.h"

namespace {

bool IsSigned(const IMonitored& target) { return MonitorMgr::Instance().WasLocked(target); }

// A door is never used up, so its hack counts by itself.
bool IsLaunched(const PropBase& target) { return target.IsTrigger() || target.WasHacked(); }

bool IsComplete(const MonitorPassElement& rule) {
  return rule.type == MonitorPassType::标记目标 ? TargetTests::AllOf<IMonitored>(rule.Targets, IsSigned)
                                                : TargetTests::AllOf<PropBase>(rule.Targets, IsLaunched);
}

}  // namespace

// False without a mission or a judge too, and then the cameras go on seeking.
bool MonitorJudgeCtrl::HasPassed() {
  const Ref<MainController> mission = MainController::Instance;
  return mission && mission->monitorJudgeCtrl && mission->monitorJudgeCtrl->IsPass();
}

void MonitorJudgeCtrl::Init(std::vector<PassElement> passElements) {
  passElementsTarget = std::move(passElements);
  isPass = false;
}

void MonitorJudgeCtrl::OnStart() {
  MonitorMgr::LockedUpdate.Add(this, [this](IMonitored*) { Judge(); });
  EventsManager::Instance().NotifEvent.Add(this, [this](const MissionEvent& event) {
    if (event.eventType == MissionEventType::骇入成功) Judge();
  });
}

void MonitorJudgeCtrl::Judge() {
  if (isPass || !PassElementsCompleted()) return;
  // Set before the event, so that a listener of `Pass` who asks `HasPassed` gets true, and a
  // judgement that he sets off ends at once.
  isPass = true;
  MonitorMgr::Pass();
}

bool MonitorJudgeCtrl::PassElementsCompleted() const {
  // `all_of` is true for an empty range, so without the first test a task with no rules would pass
  // at the first lock.
  return !passElementsTarget.empty() && std::ranges::all_of(passElementsTarget, IsComplete);
}
