/*
 * Runs the weekly tasks, each of which has one progress count and several tiers to collect. A
 * missing record or a new week marks a week as due, and BeginWeekIfDue then pays the uncollected
 * tiers and builds the new list. Progress arrives from TaskMgr through RegisterWeekTask.
 */
#include "game/progression/WeekTaskMgr.h"

#include "game/core/DebugUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/SaveManager.h"
#include "game/progression/daily/LateRewards.h"

namespace {

WeekTaskData Begin(const WeekTask& task) {
  std::vector<TaskStatus> tiers;
  // Targets of 3 and 7 become two tiers, which are both measured against the same count.
  for (const int target : task.targetList) tiers.push_back({target});
  return {
      .taskType = task.type, .taskStatusList = tiers, .iconUrl = task.iconUrl, .desc = task.desc, .point = task.point};
}

}  // namespace

void WeekTaskMgr::OnCreate() { EngineNotifications::GotServerTime.Add(this, &WeekTaskMgr::GotServerTimeCallback); }

void WeekTaskMgr::Load(std::optional<WeekTaskDatas> stored) {
  if (stored) {
    record = std::move(*stored);
  } else {
    InitWeekTasks();
  }
}

void WeekTaskMgr::RegisterWeekTask(TaskType taskType, int time) {
  const auto task = std::ranges::find(record.weekTaskDataList, taskType, &WeekTaskData::taskType);
  if (task == record.weekTaskDataList.end()) return;
  task->times += time;
  SaveManager::Instance().Save(*this);
}

int WeekTaskMgr::Collect(size_t slot, size_t tier) {
  if (slot >= record.weekTaskDataList.size()) return 0;
  WeekTaskData& task = record.weekTaskDataList[slot];
  if (tier >= task.taskStatusList.size()) return 0;
  TaskStatus& status = task.taskStatusList[tier];
  // With 5 done and targets of 3 and 7, tier 0 pays and tier 1 stays unmarked. Each tier pays the
  // task's full points, once.
  if (task.times < status.target || std::exchange(status.collectd, true)) return 0;
  SaveManager::Instance().Save(*this);
  return task.point;
}

int WeekTaskMgr::CollectAll() {
  int points = 0;
  for (size_t slot = 0; slot < record.weekTaskDataList.size(); ++slot) {
    const size_t tiers = record.weekTaskDataList[slot].taskStatusList.size();
    for (size_t tier = 0; tier < tiers; ++tier) points += Collect(slot, tier);
  }
  return points;
}

void WeekTaskMgr::GotServerTimeCallback() {
  const DateTime now = TimeMgr::Instance().NowTime();
  // Another week alone isn't enough: the comparison that TaskMgr uses for a new day must hold as
  // well.
  if (TimeMgr::InSameWeek(record.updateTime, now) || !TimeMgr::ContrastTwoDateTime(now, record.updateTime)) return;
  DebugUtil::Log("WeekTaskMgr GotServerTimeCallback");
  InitWeekTasks();
}

void WeekTaskMgr::InitWeekTasks() {
  // The flag lets the week begin from two places, the callback below or TaskMgr's draw. Whichever
  // comes first clears it, and the other then does nothing.
  weekIsDue = true;
  After(Wait::NextFrame(), [this] { BeginWeekIfDue(); });
}

void WeekTaskMgr::BeginWeekIfDue() {
  if (!std::exchange(weekIsDue, false)) return;
  // Paid from the old record, which the next line discards.
  LateRewards::Instance().PayPassPoints(CollectAll());
  record = {TimeMgr::Instance().NowTime(), {}};
  for (const WeekTask& task : allWeekTaskList) {
    // Takes the first weekTaskNum tasks in table order, with no random draw as for the day.
    if (std::ssize(record.weekTaskDataList) < weekTaskNum) record.weekTaskDataList.push_back(Begin(task));
  }
  SaveManager::Instance().Save(*this);
}
