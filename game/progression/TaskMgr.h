#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/TaskType.h"

// A task that a day may bring.
struct DailyTask {
  TaskType type = TaskType::每日登录;
  std::string iconUrl;
  int target = 0;
  int point = 0;  // for the game pass
  std::string desc;

  DESCRIBE(DailyTask, (), type, iconUrl, target, point, desc)
};

// One of today's tasks.
struct TaskData {
  TaskType taskType = TaskType::每日登录;
  int target = 0;
  int times = 0;
  bool collectd = false;
  std::string iconUrl;
  std::string desc;
  int point = 0;

  bool IsComplete() const { return times >= target; }

  DESCRIBE(TaskData, (), taskType, target, times, collectd, iconUrl, desc, point)
};

// The saved record of `TaskMgr`.
struct DailyTaskDatas {
  DateTime updateTime;  // when the tasks were drawn
  std::vector<TaskData> taskDataList;

  DESCRIBE(DailyTaskDatas, (), updateTime, taskDataList)
};

// Today's tasks. They are drawn anew one frame after the clock announces a new day, which collects those that are
// complete.
class TaskMgr : public TSingleton<TaskMgr>, public SaveAble<DailyTaskDatas> {
 public:
  std::vector<DailyTask> allDailyTaskList;
  int dailyTaskNum = 6;

  void OnCreate() override;
  DailyTaskDatas Save() const override { return record; }
  void Load(std::optional<DailyTaskDatas> stored) override;

  // The one call by which the game counts progress, for the day and for the week.
  void RegisterTask(TaskType taskType, int time);
  // Without tasks until the first ones are drawn.
  const DailyTaskDatas& GetDailyTaskDatas() const { return record; }
  // Marks the task in that slot as collected, and gives its points for the game pass: none unless it is complete and
  // was not collected before.
  int Collect(size_t slot);
  // The same for all that are complete.
  int CollectAll();
  void InitDailyTasks();

 private:
  void GotServerTimeCallback();
  void DrawTasks();

  DailyTaskDatas record;
  RoutineHandle pendingDraw;

  DESCRIBE(TaskMgr, (Component), allDailyTaskList, dailyTaskNum)
};
