/*
 * Names the singletons that keep saved data and fixes their order. The vector is built anew at
 * each call and belongs to the caller, while the pointers in it lead to the shared instances and
 * must not be deleted.
 */
#include "game/flow/RecordList.h"

#include "game/core/GameManager.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/progression/GameItemManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/ShopManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/WeekTaskMgr.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/ExMissionMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/campaign/PhotoMgr.h"
#include "game/progression/campaign/SideTaskManager.h"
#include "game/progression/daily/LateRewards.h"
#include "game/progression/daily/MailMgr.h"
#include "game/progression/daily/PermitManager.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/progression/festivals/SugarShopMgr.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/luck/SpinManager.h"
#include "game/progression/modes/ActivityManager.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "game/progression/modes/TargetManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/progression/weapons/WeaponManager.h"

// A new owner goes behind all those that it reads while loading: ShopManager may rely on
// ItemManager, which stands before it, but not the other way round. The braces evaluate the
// Instance calls from first to last, so owners that are created on first use are created in this
// order too. Each class needs its header above, because the conversion to ISaveAble* requires the
// complete type.
std::vector<ISaveAble*> RecordOwners() {
  // clang-format off
  return {
      &GameManager::Instance(),
      &ItemManager::Instance(),
      &MissionsManager::Instance(),
      &WeaponManager::Instance(),
      &ShopManager::Instance(),
      &TargetManager::Instance(),
      &SevenDayManager::Instance(),
      &LateRewards::Instance(),
      &PermitManager::Instance(),
      &TaskMgr::Instance(),
      &LotteryManager::Instance(),
      &SpinManager::Instance(),
      &FestivalManager::Instance(),
      &WeekTaskMgr::Instance(),
      &EquipmentManager::Instance(),
      &AgentMgr::Instance(),
      &MailMgr::Instance(),
      &ActivityManager::Instance(),
      &PhotoMgr::Instance(),
      &SugarShopMgr::Instance(),
      &AdsRoleMgr::Instance(),
      &PlayerRoleMgr::Instance(),
      &GameItemManager::Instance(),
      &TowerDefenseMgr::Instance(),
      &HomeManager::Instance(),
      &SideTaskManager::Instance(),
      &ExMissionMgr::Instance(),
      &RacingMgr::Instance(),
      &RacingCarMgr::Instance(),
  };
  // clang-format on
}
