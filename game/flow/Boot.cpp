/*
 * Starts the managers in an order in which each step builds on those before it, and reports
 * success through hasBooted, which Game::Boot reads once the scene has loaded.
 */
#include "game/flow/Boot.h"

#include "engine/base/Log.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/flow/RecordList.h"
#include "game/npc/NpcPropManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

// Call it only when both tables and records are loaded.
void JoinTablesAndRecords() {
  MissionsManager::Instance().Init();
  WeaponManager::Instance().Init();
  NpcPropManager::Instance().Init();
  TowerDefenseMgr::Instance().Init();
  RacingCarMgr::Instance().Init();
}

}  // namespace

void Boot::OnCreate() {
  EventsManager::Instance().Init();
  if (!ConfigManager::Instance().Load()) {
    Log::Error("The game cannot start without its tables. Saved progress has not been touched.");
    // hasBooted isn't set on this way out, and SaveManager hasn't even been given its owners.
    return;
  }
  // The owners have to be known before Load.
  SaveManager::Instance().Init(RecordOwners());
  SaveManager::Instance().Load();
  JoinTablesAndRecords();
  GameController::Instance().hasBooted = true;
}
