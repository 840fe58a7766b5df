#include "game/flow/Boot.h"

#include "engine/base/Log.h"
#include "game/core/EventsManager.h"
#include "game/core/GameManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/npc/NpcPropManager.h"
#include "game/progression/EquipmentManager.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/ShopManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// In the order of loading: an owner may rely on those above it. A stored record whose owner is not listed stays as it
// is.
void RegisterSavedRecords() {
  SaveManager::Instance().Init({
      &GameManager::Instance(),
      &ItemManager::Instance(),
      &MissionsManager::Instance(),
      &WeaponManager::Instance(),
      &ShopManager::Instance(),
      &TaskMgr::Instance(),
      &WeekTaskMgr::Instance(),
      &EquipmentManager::Instance(),
      &PlayerRoleMgr::Instance(),
      &GameItemManager::Instance(),
      &TowerDefenseMgr::Instance(),
  });
}

void JoinTablesAndRecords() {
  MissionsManager::Instance().Init();
  WeaponManager::Instance().Init();
  NpcPropManager::Instance().Init();
  TowerDefenseMgr::Instance().Init();
}

}  // namespace

bool BootManagers() {
  EventsManager::Instance().Init();
  if (!ConfigManager::Instance().Load()) {
    Log::Error("The game cannot start without its tables. Saved progress has not been touched.");
    return false;
  }
  RegisterSavedRecords();
  SaveManager::Instance().Load();
  JoinTablesAndRecords();
  return true;
}
