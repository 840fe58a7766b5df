/*
 * Keeps a saved state for each side task and answers look-ups in the side task table. `Load`
 * merges the stored states with the table's rows into `taskDataPool`, and `Save` writes the pool
 * back as a flat list. The static look-ups read only the table, while `GetLevelData` and
 * `SetDataShowAni` work on the pool, so they depend on `Load` having filled it.
 */
#include "game/progression/campaign/SideTaskManager.h"

#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/SidetaskEntity.h"
#include "game/progression/campaign/MissionId.h"

SideTaskDatas SideTaskManager::Save() const {
  SideTaskDatas record;
  // The key is not written, since each state carries it as `taskid`, from which `Load` builds the
  // key again.
  for (const auto& [id, state] : taskDataPool) record.taskdatalist.push_back(state);
  return record;
}

void SideTaskManager::Load(std::optional<SideTaskDatas> stored) {
  taskDataPool.clear();
  if (stored) {
    // Stored states go in before the rows: `TryAdd` keeps what is already there, so a row adds a
    // fresh state only for a task that has none.
    for (const SideTaskData& state : stored->taskdatalist) taskDataPool.TryAdd(state.taskid, state);
  }
  const auto& rows = ConfigManager::Instance().lstSidetaskEntity;
  // Returning before the save keeps an empty table from writing a record.
  if (rows.empty()) return;
  for (const SidetaskEntity& row : rows) taskDataPool.TryAdd(row.id, {.taskid = row.id});
  SaveManager::Instance().Save(*this);
}

std::vector<const SidetaskEntity*> SideTaskManager::GetLevelDataByMissionid(std::string_view missionid) {
  std::vector<const SidetaskEntity*> unlocked;
  for (const SidetaskEntity& row : ConfigManager::Instance().lstSidetaskEntity) {
    if (row.unlockMissionId == missionid) unlocked.push_back(&row);
  }
  return unlocked;
}

bool SideTaskManager::GetNowchapterHaveSideTask(std::string_view missionid) {
  return !GetLevelDataByMissionid(missionid).empty();
}

const SidetaskEntity* SideTaskManager::GetSideTaskEntityById(std::string_view id) {
  return ConfigManager::Instance().lstSidetaskEntity.First(id);
}

const SidetaskEntity* SideTaskManager::GetSideTaskEntityBychapter(int chapter, int level) {
  return GetSideTaskEntityById(MissionId::Main(chapter, level).Text());
}

void SideTaskManager::SetDataShowAni(std::string_view id) {
  // An id without a state is passed over; no state is created for it.
  if (SideTaskData* const state = taskDataPool.Find(id)) state->showani = true;
  SaveManager::Instance().Save(*this);
}
