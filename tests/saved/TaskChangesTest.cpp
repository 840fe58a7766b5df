/*
 * Two tables name the saved changes of the daily and the weekly tasks, each with the step that
 * makes it and, where one is needed, a step that prepares it.
 */
#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

bool IsLogin(const DailyTask& task) { return task.type == TaskType::每日登录; }

const ChangesOf<TaskMgr> kDailyTaskChanges{
    {"RegisterTask", [](auto& tasks) { tasks.RegisterTask(TaskType::看广告, 1); }},
    {"Collect", [](auto& tasks) { tasks.Collect(0); }},  // the login
    {"NewDay", [](auto&) { BeginNewDay(); }},
    {"NewDayWithoutLoginTask", [](auto&) { BeginNewDay(); },  // counting the login saves too
     /*given=*/[](auto& tasks) { std::erase_if(tasks.allDailyTaskList, IsLogin); }},
};

// Registers exactly the first tier's target, read from the task data, so that Collect(0, 0) finds
// a tier that has been reached.
void ReachFirstTier(WeekTaskMgr& tasks) {
  const WeekTaskData& first = tasks.GetWeekTaskDatas().weekTaskDataList.at(0);
  tasks.RegisterWeekTask(first.taskType, first.taskStatusList.at(0).target);
}

const ChangesOf<WeekTaskMgr> kWeekTaskChanges{
    {"RegisterWeekTask", ReachFirstTier},
    {"Collect", [](auto& tasks) { tasks.Collect(0, 0); }, /*given=*/ReachFirstTier},
    {"InitWeekTasks", [](auto& tasks) { tasks.InitWeekTasks(); }, /*given=*/ReachFirstTier},
    {"NewWeek", [](auto&) { BeginNewDay(7); }},
};

}  // namespace
