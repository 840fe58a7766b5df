/*
 * Carries each optional task from open to won or failed. `Init` has to come before anything is
 * judged, since it stores the controller and gives `TaskPassList` its length; `OnStart` then
 * listens to five notifications. Each handler hands a small judge to `JudgeOpenTasks`, which asks
 * it about the tasks still open, so a settled state is not judged again. The counts are kept in
 * the controller's own `ExtraInfos`, not here. `EndExtraTask` decides what a win has left open.
 */
#include "game/mission/ExtraTaskJudgeCtrl.h"

#include <algorithm>

#include "game/core/notifications/ExtraBulletTask.h"
#include "game/core/notifications/ExtraHitPosTrigger.h"
#include "game/core/notifications/ExtraNpcDead.h"
#include "game/core/notifications/ExtraNpcTigger.h"
#include "game/core/notifications/ExtraPropTrigger.h"
#include "game/core/notifications/MissionExtraTask.h"
#include "game/mission/MainController.h"
#include "game/npc/NpcController.h"

namespace {

constexpr ExtraTaskState kOpen = ExtraTaskState::进行中;
constexpr ExtraTaskState kWon = ExtraTaskState::任务胜利;
constexpr ExtraTaskState kFailed = ExtraTaskState::任务失败;

// One who has been taken off the stage counts as dead.
int CountAlive(const NpcExtraTask& task) {
  return static_cast<int>(std::ranges::count_if(task.npcs, [](const auto& npc) { return npc && npc->IsAlive(); }));
}

// Before the end, protection can only fail and killing can only be won. With three people listed
// and `tarGetNum` 2, protection fails when one is left alive (1 < 2), and the killing is won at
// the second death (3 - 1 = 2).
ExtraTaskState StateOf(const NpcExtraTask& task) {
  if (!task.thisTask) return kOpen;
  if (task.taskType == NpcExtraTaskType::保护) return CountAlive(task) < task.tarGetNum ? kFailed : kOpen;
  return std::ssize(task.npcs) - CountAlive(task) >= task.tarGetNum ? kWon : kOpen;
}

// What was to be avoided has been avoided; what was to be done has not been done.
ExtraTaskState StateAtAWin(const ExtraTaskInfo& task) {
  if (task.bulletExtraTask.thisTask || task.npcTriggerTask.thisTask) return kWon;
  if (task.npcHitPosTasks.thisTask || task.propTriggerTasks.thisTask || task.propKillTasks.thisTask) return kFailed;
  if (!task.npcTasks.thisTask) return kOpen;
  return task.npcTasks.taskType == NpcExtraTaskType::保护 || StateOf(task.npcTasks) == kWon ? kWon : kFailed;
}

}  // namespace

template <class Judge>
void ExtraTaskJudgeCtrl::JudgeOpenTasks(Judge judge) {
  // The controller is tested again on each turn, because the notification raised below runs
  // foreign handlers in the middle of the loop.
  for (std::size_t i = 0; missionCtrl && i < TaskPassList.size(); ++i) {
    if (TaskPassList[i] != kOpen) continue;
    TaskPassList[i] = judge(missionCtrl->ExtraInfos[i]);
    // Raised even if the state is the same as before: the judge may have moved a count on, and
    // that is progress too.
    EngineNotifications::RaiseMissionExtraTaskAction();
  }
}

void ExtraTaskJudgeCtrl::Init(MainController& controller) {
  missionCtrl = &controller;
  // Index i here is index i in `ExtraInfos`; the two lists must keep the same length and order.
  TaskPassList.assign(controller.ExtraInfos.size(), kOpen);
}

void ExtraTaskJudgeCtrl::OnStart() {
  EngineNotifications::ExtraNpcDead.Add(this, &ExtraTaskJudgeCtrl::RefreshTask);
  EngineNotifications::ExtraPropTrigger.Add(this, &ExtraTaskJudgeCtrl::RefreshPropTrigger);
  EngineNotifications::ExtraHitPosTrigger.Add(this, &ExtraTaskJudgeCtrl::RefreshNpcHitPos);
  EngineNotifications::ExtraNpcTigger.Add(this, &ExtraTaskJudgeCtrl::RefreshNpcPanic);
  EngineNotifications::ExtraBulletTask.Add(this, &ExtraTaskJudgeCtrl::RefreshBullet);
}

void ExtraTaskJudgeCtrl::EndExtraTask() {
  for (std::size_t i = 0; i < TaskPassList.size(); ++i) {
    if (TaskPassList[i] == kOpen) TaskPassList[i] = StateAtAWin(missionCtrl->ExtraInfos[i]);
  }
  EngineNotifications::RaiseMissionExtraTaskAction();
}

void ExtraTaskJudgeCtrl::RefreshTask(HitType hitType) {
  JudgeOpenTasks([&](ExtraTaskInfo& task) {
    PropExtraKillTask& kills = task.propKillTasks;
    // The count goes up only behind the two tests before it, so a kill by another kind of blow
    // leaves `nownum` alone.
    const bool enough = kills.thisTask && kills.hitType == hitType && ++kills.nownum >= kills.hitNum;
    // One notification serves two kinds of record. If `npcTasks` is not the task, `StateOf`
    // answers open.
    return enough ? kWon : StateOf(task.npcTasks);
  });
}

void ExtraTaskJudgeCtrl::RefreshPropTrigger(ExtraPropType type) {
  JudgeOpenTasks([&](ExtraTaskInfo& task) {
    PropExtraTriggerTask& props = task.propTriggerTasks;
    return props.thisTask && props.hitType == type && ++props.nownum >= props.triggerNum ? kWon : kOpen;
  });
}

void ExtraTaskJudgeCtrl::RefreshNpcHitPos(HitPos hitPos) {
  JudgeOpenTasks([&](ExtraTaskInfo& task) {
    NpcHitPosExtraTask& hits = task.npcHitPosTasks;
    return hits.thisTask && hits.hitpos == hitPos && ++hits.nownum >= hits.num ? kWon : kOpen;
  });
}

void ExtraTaskJudgeCtrl::RefreshNpcPanic(NpcController* npc) {
  if (!MissionCtrl::IsSniping()) return;  // after the last shot he may find the body
  JudgeOpenTasks([&](const ExtraTaskInfo& task) {
    const NpcTriggerTask& watchers = task.npcTriggerTask;
    return watchers.thisTask && std::ranges::count(watchers.npcs, Ref(npc)) > 0 ? kFailed : kOpen;
  });
}

void ExtraTaskJudgeCtrl::RefreshBullet() {
  JudgeOpenTasks([](ExtraTaskInfo& task) {
    GameBulletExtraTask& shots = task.bulletExtraTask;
    // The limit itself is still allowed: with `targetBullet` 2 the second shot passes, and the
    // third fails (3 > 2).
    return shots.thisTask && ++shots.nownum > shots.targetBullet ? kFailed : kOpen;
  });
}
