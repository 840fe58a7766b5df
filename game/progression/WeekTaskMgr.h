#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/TaskType.h"

// A task that every week brings.
struct WeekTask {
  TaskType type = TaskType::每日登录;
  std::string iconUrl;
  std::vector<int> targetList;  // its tiers
  int point = 0;                // for the game pass
  std::string desc;

  DESCRIBE(WeekTask, (), type, iconUrl, targetList, point, desc)
};

// A tier of one of this week's tasks.
struct TaskStatus {
  int target = 0;
  bool collectd = false;

  DESCRIBE(TaskStatus, (), target, collectd)
};

struct WeekTaskData {
  TaskType taskType = TaskType::每日登录;
  int times = 0;
  std::vector<TaskStatus> taskStatusList;
  std::string iconUrl;
  std::string desc;
  int point = 0;

  DESCRIBE(WeekTaskData, (), taskType, times, taskStatusList, iconUrl, desc, point)
};

// The saved record of `WeekTaskMgr`.
struct WeekTaskDatas {
  DateTime updateTime;  // when the week's tasks began
  std::vector<WeekTaskData> weekTaskDataList;

  DESCRIBE(WeekTaskDatas, (), updateTime, weekTaskDataList)
};

// This week's tasks. They begin anew one frame after the clock announces a new week, which collects what was reached.
class WeekTaskMgr : public TSingleton<WeekTaskMgr>, public SaveAble<WeekTaskDatas> {
 public:
  std::vector<WeekTask> allWeekTaskList;
  int weekTaskNum = 6;

  void OnCreate() override;
  WeekTaskDatas Save() const override { return record; }
  void Load(std::optional<WeekTaskDatas> stored) override;

  // Called by `TaskMgr::RegisterTask`.
  void RegisterWeekTask(TaskType taskType, int time);
  // Without tasks until the first week begins.
  const WeekTaskDatas& GetWeekTaskDatas() const { return record; }
  // Marks one tier of the task in that slot as collected, and gives its points for the game pass: none unless the tier
  // is reached and was not collected before.
  int Collect(size_t slot, size_t tier);
  // The same for all that are reached.
  int CollectAll();
  void InitWeekTasks();
  // Begins at once the week that would begin with the next frame, if any.
  void BeginWeekIfDue();

 private:
  void GotServerTimeCallback();

  WeekTaskDatas record;
  bool weekIsDue = false;

  DESCRIBE(WeekTaskMgr, (Component), allWeekTaskList, weekTaskNum)
};
