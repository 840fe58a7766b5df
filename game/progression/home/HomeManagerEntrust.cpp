/*
 * Draws the day's errands, matches weapons to them and takes them from start to claim or
 * cancellation. The saved entries hold the state and the authored EntrustTask list holds the
 * rules; the two are joined by id, and an entry without an authored task is left out of the lists.
 * An entry is available, then running, then claimed; cancelling leads back from running. Changes
 * end in AnnounceTasks, which saves before it notifies. Pointers to entries point into the
 * record's vector, so drawing or erasing can invalidate them.
 */
#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "game/core/TimeMgr.h"
#include "game/core/notifications/EntrustTaskDataAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/FindBy.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// The values 0, 1 and 2 are passed on as plain ints and compared with EntrustTask::taskLevel, so
// they must match the authored levels.
enum Grade { kLowGrade, kMiddleGrade, kHighGrade };

// Takes the record as auto& so that const methods get a const entry and the others one they can
// change.
auto* EntryOf(auto& record, std::string_view id) { return FindBy(record.entrustTaskDatas, &EntrustTaskData::id, id); }

TimeSpan DurationOf(const EntrustTask& task) { return TimeSpan::FromSeconds(task.taskCompleteTime); }

Grade DrawGrade(const EntrustLevel& office) {
  // The three numbers are weights and need not add up to 100. With 60, 30 and 10, a roll of 59 is
  // low, 60 to 89 are middle, and from 90 on it is high.
  const int roll = Random().Range(0, office.lowProb + office.midProb + office.highProb);
  if (roll < office.lowProb) return kLowGrade;
  return roll < office.lowProb + office.midProb ? kMiddleGrade : kHighGrade;
}

}  // namespace

// ---- The day's errands

std::vector<const EntrustTask*> HomeManager::GetEntrustTask() const { return TasksThat(&EntrustTaskData::IsAvailable); }

std::vector<const EntrustTask*> HomeManager::GetEntrustOnTask() const { return TasksThat(&EntrustTaskData::IsRunning); }

// The member pointer picks the state to list. A claimed entry is neither available nor running, so
// it shows up in neither list although it stays in the record until the next day's draw.
std::vector<const EntrustTask*> HomeManager::TasksThat(bool (EntrustTaskData::*are)() const) const {
  std::vector<const EntrustTask*> tasks;
  for (const EntrustTaskData& entry : record.entrustTaskDatas) {
    const EntrustTask* const task = FindTask(entry.id);
    if (task && (entry.*are)()) tasks.push_back(task);
  }
  return tasks;
}

const EntrustTask* HomeManager::FindTask(std::string_view id) const {
  return FindBy(entrustTasks, &EntrustTask::id, id);
}

bool HomeManager::InTaskInventory(const EntrustTask& task) const { return EntryOf(record, task.id) != nullptr; }

const EntrustTaskData* HomeManager::GetDataByTaskId(std::string_view id) const {
  const EntrustTaskData* const entry = EntryOf(record, id);
  if (!entry) Log::Error("no id in datas");
  return entry;
}

void HomeManager::AnnounceTasks() {
  Store();
  EngineNotifications::RaiseEntrustTaskDataAction();
}

// ---- Drawing and exchanging

std::vector<const EntrustTask*> HomeManager::SpareTasks(int level, std::string_view except) const {
  std::vector<const EntrustTask*> spare;
  for (const EntrustTask& task : entrustTasks) {
    // Claimed entries are still in the inventory, so a finished errand is not drawn again on the
    // same day.
    if (task.taskLevel == level && task.id != except && !InTaskInventory(task)) spare.push_back(&task);
  }
  return spare;
}

std::string HomeManager::GetNewTaskId(int level, std::string_view id) const {
  const std::vector<const EntrustTask*> spare = SpareTasks(level, id);
  // The empty check has to come first, since there is no index to draw from an empty list.
  return spare.empty() ? "" : spare[Random().Index(spare.size())]->id;
}

void HomeManager::RandomTask(int level) {
  EntrustTaskData entry;
  entry.id = GetNewTaskId(level, {});
  entry.startTime = TimeMgr::Instance().NowTime();
  // When no spare task of the grade is left nothing is added, so a day can hold fewer errands than
  // its level asks for.
  if (!entry.id.empty()) record.entrustTaskDatas.push_back(std::move(entry));
}

void HomeManager::RefreshTask(int count) {
  for (int drawn = 0; drawn < count; ++drawn) RandomTask(DrawGrade(curEntrustLevel()));
}

void HomeManager::RefreshTaskDay() {
  // Erasing comes before drawing, so the dropped tasks can be drawn again. Running ones stay, also
  // those whose time is up but whose rewards are unclaimed, and the new draw comes on top of them.
  std::erase_if(record.entrustTaskDatas, [](const EntrustTaskData& entry) { return !entry.IsRunning(); });
  RandomTask(kLowGrade);
  // One errand of the low grade was drawn above, hence the minus one: a refreshTaskNum of 4 means
  // one low and three by weight. At 0 the count is -1 and the loop draws nothing more.
  RefreshTask(curEntrustLevel().refreshTaskNum - 1);
}

int HomeManager::GetRefreshPrice() const {
  if (refreshTaskCosts.empty()) return 0;
  // With costs 0, 10, 20 the first exchange costs 0, the second 10, and the third and later ones
  // 20.
  return refreshTaskCosts[std::min<size_t>(record.dayRefershNum, refreshTaskCosts.size() - 1)];
}

bool HomeManager::CanSwitchTask(const EntrustTask& task) const {
  const EntrustTaskData* const entry = EntryOf(record, task.id);
  // The task itself is among the day's, so SpareTasks leaves it out without being told.
  return entry && entry->IsAvailable() && !SpareTasks(task.taskLevel).empty();
}

void HomeManager::SwitchTask(const EntrustTask& task) {
  if (!CanSwitchTask(task)) return;
  // The entry is renamed in place and keeps its startTime. CanSwitchTask has just found a spare
  // task, so the new id is not empty.
  EntryOf(record, task.id)->id = GetNewTaskId(task.taskLevel, task.id);
  // This also moves GetRefreshPrice on to the next cost, so the price must be read before the
  // exchange.
  ++record.dayRefershNum;
  AnnounceTasks();
}

// ---- Weapons

std::vector<std::string> HomeManager::GetWeaponListByTask(const EntrustTask& task) const {
  const WeaponManager& weapons = WeaponManager::Instance();
  std::vector<std::string> ids;
  for (const WeaponEntity& row : ConfigManager::Instance().lstWeaponEntity) {
    // CheckWeaponInWork is true for a weapon that is free, so it is used here without a negation.
    const bool isIdle = weapons.CheckWeaponUnlock(row.id) && row.id != weapons.curWeaponID && CheckWeaponInWork(row.id);
    if (!isIdle || row.level < task.gunNeedLevel || !WeaponClassifyCheck(row.id, task)) continue;
    const auto isMet = [&](const auto& check) { return WeaponDataCheck(row.id, check.property, check.value); };
    if (std::ranges::all_of(task.gunChecks, isMet)) ids.push_back(row.id);
  }
  return ids;
}

bool HomeManager::CheckWeaponInWork(std::string_view id) const {
  return std::ranges::none_of(record.entrustTaskDatas,
                              [id](const EntrustTaskData& entry) { return entry.onTask && entry.weaponId == id; });
}

bool HomeManager::WeaponClassifyCheck(const std::string& weaponId, const EntrustTask& task) {
  // An errand with an empty list of classes accepts no weapon.
  return std::ranges::count(task.gunNeedClassifys, WeaponManager::GetWeaponClassify(weaponId)) > 0;
}

bool HomeManager::WeaponDataCheck(const std::string& weaponId, ComponentCategory property, int needValue) {
  const std::shared_ptr<WeaponData> weapon = WeaponManager::Instance().GetWeaponData(weaponId);
  return weapon && property != ComponentCategory::none && weapon->GetComponentCategoryLevel(property) >= needValue;
}

void HomeManager::SetTaskDataWeapon(const EntrustTaskData& data, std::string weaponId) {
  EntrustTaskData* const entry = EntryOf(record, data.id);
  if (!entry) return;
  entry->weaponId = std::move(weaponId);
  AnnounceTasks();
}

void HomeManager::CloseTaskDataWeapon(const EntrustTaskData& data) {
  const EntrustTaskData* const entry = EntryOf(record, data.id);
  if (entry && entry->IsAvailable()) SetTaskDataWeapon(data, "");
}

// ---- Running, claiming and cancelling

void HomeManager::RestartEndlessTasks() {
  for (EntrustTaskData& entry : record.entrustTaskDatas) {
    const EntrustTask* const task = FindTask(entry.id);
    if (!task || !entry.IsRunning()) continue;
    if (TimeMgr::Instance().RestartIfTooLong(entry.EndTime, DurationOf(*task))) AnnounceTasks();
  }
}

void HomeManager::SetTaskStart(const EntrustTask& task) {
  EntrustTaskData* const entry = EntryOf(record, task.id);
  if (!entry || !entry->IsAvailable()) return;
  // The end is kept in universal time, which does not shift when the player's time zone changes.
  // The startTime stays the time of the draw, since CancelTaskData compares its day.
  entry->EndTime = TimeMgr::Instance().UtcNow() + DurationOf(task);
  entry->onTask = true;
  AnnounceTasks();
}

// Looks at the time alone. A cancelled entry has DateTime::MinValue as its end and passes too, so
// ask IsRunning as well.
bool HomeManager::TaskIsComplete(const EntrustTaskData& data) {
  return TimeMgr::Instance().Until(data.EndTime) <= TimeSpan();
}

void HomeManager::TaskComplete(const EntrustTaskData& data) {
  EntrustTaskData* const entry = EntryOf(record, data.id);
  const EntrustTask* const task = FindTask(data.id);
  if (!entry || !task || !entry->IsRunning()) return;
  // Marked as claimed before the rewards go out, so another call for this errand stops at the
  // IsRunning test above. The clock is not consulted here; TaskIsComplete is the caller's
  // question.
  entry->isComplete = true;
  entry->weaponId.clear();
  ItemManager::Instance().AddAllReward(Join(task->RewardCodes, ","), Popup::Yes);
  AnnounceTasks();
}

void HomeManager::CancelTaskData(const EntrustTaskData& data) {
  EntrustTaskData* const entry = EntryOf(record, data.id);
  if (!entry || !entry->IsRunning()) return;
  entry->onTask = false;
  entry->weaponId.clear();
  entry->EndTime = DateTime::MinValue();
  if (TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), entry->startTime)) {
    // The id is copied into the lambda because entry points into the vector being erased from,
    // where elements move during the pass.
    std::erase_if(record.entrustTaskDatas, [id = entry->id](const EntrustTaskData& other) { return other.id == id; });
  }
  AnnounceTasks();
}

void HomeManager::SetTaskTime() {
  for (EntrustTaskData& entry : record.entrustTaskDatas) {
    // An end at the present moment leaves no time to wait, so TaskIsComplete turns true; the
    // rewards still have to be claimed.
    if (entry.IsRunning()) entry.EndTime = TimeMgr::Instance().UtcNow();
  }
  AnnounceTasks();
}
