/*
 * Draws the day's tasks, counts progress on them and hands out their pass points. Load without a
 * record and a new day both go through InitDailyTasks, which puts DrawTasks off to the next frame.
 * DrawTasks pays for what was completed but not collected, replaces the record and then lets
 * WeekTaskMgr begin its week if one is due. Progress enters through RegisterTask, which also
 * passes it to the weekly tasks.
 */
#include "game/progression/TaskMgr.h"

#include "game/core/DebugUtil.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/data/SaveManager.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/daily/LateRewards.h"

namespace {

// Every day begins with these; the rest is drawn.
constexpr TaskType kEveryDay[] = {TaskType::每日登录, TaskType::看广告};

bool CanBeDone(const DailyTask& task) {
  if (task.type == TaskType::刷钱关) return CampaignRoute::AreSpecialsOpen();
  // A task to pass 3 campaign missions is only drawn while at least 3 are still unpassed. Types
  // other than these two always qualify.
  return task.type != TaskType::主线关推进数 || CampaignRoute::CountUnpassed() >= task.target;
}

TaskData Begin(const DailyTask& task) {
  return {
      .taskType = task.type, .target = task.target, .iconUrl = task.iconUrl, .desc = task.desc, .point = task.point};
}

}  // namespace

void TaskMgr::OnCreate() { EngineNotifications::GotServerTime.Add(this, &TaskMgr::GotServerTimeCallback); }

void TaskMgr::Load(std::optional<DailyTaskDatas> stored) {
  if (stored) {
    record = std::move(*stored);
  } else {
    InitDailyTasks();
  }
}

void TaskMgr::RegisterTask(TaskType taskType, int time) {
  const auto task = std::ranges::find(record.taskDataList, taskType, &TaskData::taskType);
  if (task != record.taskDataList.end()) {
    task->times += time;
    SaveManager::Instance().Save(*this);
  }
  // This stands outside the branch above, so that a type which wasn't drawn today still counts for
  // the week.
  WeekTaskMgr::Instance().RegisterWeekTask(taskType, time);
}

int TaskMgr::Collect(size_t slot) {
  if (slot >= record.taskDataList.size()) return 0;
  TaskData& task = record.taskDataList[slot];
  // The exchange runs only for a complete task: it marks the task and tells whether it was marked
  // before. An incomplete one stays unmarked and can be collected later.
  if (!task.IsComplete() || std::exchange(task.collectd, true)) return 0;
  SaveManager::Instance().Save(*this);
  return task.point;
}

int TaskMgr::CollectAll() {
  int points = 0;
  for (size_t slot = 0; slot < record.taskDataList.size(); ++slot) points += Collect(slot);
  return points;
}

void TaskMgr::GotServerTimeCallback() {
  if (!TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), record.updateTime)) return;
  DebugUtil::Log("TaskMgr GotServerTimeCallback");
  InitDailyTasks();
}

void TaskMgr::InitDailyTasks() {
  // A draw that is already waiting is kept, so two requests before the next frame give one draw.
  if (!pendingDraw.IsRunning()) pendingDraw = After(Wait::NextFrame(), [this] { DrawTasks(); });
}

void TaskMgr::DrawTasks() {
  // This has to come before the record is replaced, or the points of complete but uncollected
  // tasks would be lost.
  LateRewards::Instance().PayPassPoints(CollectAll());
  record = {TimeMgr::Instance().NowTime(), {}};
  std::vector<DailyTask> candidates = allDailyTaskList;
  for (const TaskType type : kEveryDay) {
    const auto task = std::ranges::find(candidates, type, &DailyTask::type);
    if (task == candidates.end()) continue;
    record.taskDataList.push_back(Begin(*task));
    candidates.erase(task);
  }
  std::erase_if(candidates, [](const DailyTask& task) { return !CanBeDone(task); });
  // With dailyTaskNum at 6 and both fixed tasks found, up to four are drawn at random. Fewer
  // candidates make a shorter day.
  while (std::ssize(record.taskDataList) < dailyTaskNum && !candidates.empty()) {
    record.taskDataList.push_back(Begin(GameUtil::TakeRandom(candidates)));
  }
  SaveManager::Instance().Save(*this);
  // A day that begins a week counts for the new week, or its seven logins could never be reached.
  WeekTaskMgr::Instance().BeginWeekIfDue();
  // The login is counted last, when both the new day's list and any new week are in place to
  // receive it.
  RegisterTask(TaskType::每日登录, 1);
}
