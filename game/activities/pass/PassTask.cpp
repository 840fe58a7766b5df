/*
 * Copies the day's and the week's tasks into one sorted list of plain values, and hands a claim
 * back to the manager that keeps the task. Each line carries its index in the manager's record,
 * and a weekly line its tier too; Collect finds the task by these alone, so a line is good only
 * while the record keeps its order.
 */
#include "game/activities/pass/PassTask.h"

#include <algorithm>

#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/daily/PermitManager.h"

namespace {

void AddDailyTasks(std::vector<PassTask>& list) {
  const std::vector<TaskData>& tasks = TaskMgr::Instance().GetDailyTaskDatas().taskDataList;
  for (size_t slot = 0; slot < tasks.size(); ++slot) {
    const TaskData& task = tasks[slot];
    list.push_back(
        {task.taskType, task.desc, task.iconUrl, task.times, task.target, task.point, task.collectd, slot, {}});
  }
}

void AddWeeklyTasks(std::vector<PassTask>& list) {
  const std::vector<WeekTaskData>& tasks = WeekTaskMgr::Instance().GetWeekTaskDatas().weekTaskDataList;
  for (size_t slot = 0; slot < tasks.size(); ++slot) {
    const WeekTaskData& task = tasks[slot];
    const std::vector<TaskStatus>& tiers = task.taskStatusList;
    // The tier search reads tiers[0], so a task without tiers is left out. Its slot is still
    // counted, which keeps the later indexes true to the record.
    if (tiers.empty()) continue;
    // Ends at the first tier not yet collected, or at the last if all are: collected, collected,
    // open gives 2.
    size_t tier = 0;
    while (tiers[tier].collectd && tier + 1 < tiers.size()) ++tier;
    list.push_back({task.taskType, task.desc, task.iconUrl, task.times, tiers[tier].target, task.point,
                    tiers[tier].collectd, slot, tier});
  }
}

}  // namespace

std::vector<PassTask> PassTask::List() {
  std::vector<PassTask> list;
  AddDailyTasks(list);
  AddWeeklyTasks(list);
  // False sorts before true, key by key, and equal lines keep the order of their record.
  std::ranges::stable_sort(list, {}, [](const PassTask& task) {
    return std::tuple(task.tier.has_value(), task.collectd, task.GetState() != State::Due);
  });
  return list;
}

PassTask::State PassTask::GetState() const {
  if (times < target) return State::Open;
  return collectd ? State::Collected : State::Due;
}

void PassTask::Collect() const {
  // Tests whether there is a tier, not its value: tier 0 is still a weekly one.
  const int points = tier ? WeekTaskMgr::Instance().Collect(slot, *tier) : TaskMgr::Instance().Collect(slot);
  if (points > 0) PermitManager::Instance().SetPoint(points);
}
