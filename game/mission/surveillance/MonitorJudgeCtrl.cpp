#include "game/mission/surveillance/MonitorJudgeCtrl.h"

#include <algorithm>
#include <utility>

#include "game/core/EventsManager.h"
#include "game/mission/MainController.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/npc/props/PropBase.h"

namespace {

// What is gone, or of another kind, counts as done.
bool IsSigned(const Ref<SceneObject>& target) {
  const IMonitored* const monitored = target ? target->Find<IMonitored>() : nullptr;
  return !monitored || MonitorMgr::Instance().WasLocked(*monitored);
}

// A door is never used up, so its hack counts by itself.
bool IsLaunched(const Ref<SceneObject>& target) {
  const PropBase* const prop = target ? target->Find<PropBase>() : nullptr;
  return !prop || prop->IsTrigger() || prop->WasHacked();
}

bool IsComplete(const MonitorPassElement& rule) {
  const auto isDone = rule.type == MonitorPassType::标记目标 ? IsSigned : IsLaunched;
  return !rule.Targets.empty() && std::ranges::all_of(rule.Targets, isDone);
}

}  // namespace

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
  isPass = true;
  MonitorMgr::Pass();
}

bool MonitorJudgeCtrl::PassElementsCompleted() const {
  return !passElementsTarget.empty() && std::ranges::all_of(passElementsTarget, IsComplete);
}
