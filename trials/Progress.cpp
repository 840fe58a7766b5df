/*
 * Brings a new player's stored state to a chosen point of the campaign by replaying what victories
 * leave behind. PrepareProgress checks the goal, passes each open main mission before it, finds a
 * rifle that meets its demands and stores the result. PrepareFinishedCampaign does the same for
 * the last mission and then passes that too. All state lives in the game's managers and
 * preferences, and the counters there are added to, not set, so this has to start from a new
 * player.
 */
#include "trials/Progress.h"

#include <algorithm>
#include <optional>
#include <stdexcept>

#include "engine/storage/Preferences.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/PlayerPrefsMgr.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/UpgradeAdvisor.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

// Until this one is passed the rifle is on loan.
constexpr char kLastMissionOnLoan[] = "Main_01_03";
constexpr char kLastMission[] = "Main_04_40";

// Whoever has passed the mission has met the tip.
struct Lesson {
  // A mission may stand in several rows, one for each tip.
  const char* mission;
  const char* tip;
};
constexpr Lesson kLessons[] = {
    {"Main_01_01", "tip001"}, {"Main_01_01", "tip002"}, {"Main_01_01", "tip003"}, {"Main_01_03", "tip004"},
    {"Main_01_05", "tip029"}, {"Main_01_06", "tip005"}, {"Main_01_06", "tip006"}, {"Main_01_06", "tip007"},
    {"Main_01_06", "tip008"}, {"Main_01_07", "tip009"},
};

// ---- The missions

// Special and photo missions stand behind their chapter's main line.
bool ComesBefore(MissionId earlier, MissionId goal) {
  // The chapter decides first, then the level: chapter 1, level 9 is before chapter 2, level 3. A
  // mission is never before itself, and one that isn't a main mission is before none.
  const int goalLevel = goal.type == MissionType::Main ? goal.level : ConstsHelper::MinBossLevelCount;
  return earlier.type == MissionType::Main &&
         std::pair(earlier.chapter, earlier.level) < std::pair(goal.chapter, goalLevel);
}

// What a victory and the windows after it leave behind, but for the pay.
void PassMission(const MissionEntity& mission) {
  // Stays set after the last mission passed, until LeaveAsAfterAStart clears it.
  GameController::Instance().SetCurMissionEntity(&mission);
  MissionsManager& missions = MissionsManager::Instance();
  // Adds one at each call, so a mission passed twice would count twice.
  missions.SetMainLevelCount(missions.MainLevelCount() + 1);
  missions.RegisterMainPass(mission.id);
  missions.SetMissionShow(mission.id);

  // A boss brings two points of experience, any other mission one.
  GameManager::Instance().AddExp(MissionsManager::IsBoss(mission.id) ? 2 : 1);
  GameManager::Instance().SetRewardReceive();
  PlayerPrefsMgr& rewards = PlayerPrefsMgr::Instance();
  rewards.SaveGetMissionPassReward(mission);

  for (const Lesson& lesson : kLessons) {
    // The search goes on after a match: Main_01_06 marks four tips, tip005 to tip008.
    if (mission.id == lesson.mission) VariousTimesManager::Instance().SetGameTipTimes(lesson.tip);
  }
  Prefs().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 0);
}

// ---- The rifle

// Those that coins alone buy in that chapter, the cheapest first.
std::vector<WeaponData*> RiflesForCoins(int chapter) {
  // The pointers belong to the manager's pool and are good only as long as its entries are.
  std::vector<WeaponData*> rifles;
  for (const auto& [id, weapon] : WeaponManager::Instance().weaponDataPool) {
    // In chapter 2, rifles of levels 1 and 2 are on offer.
    const bool isOnSale = weapon->weaponEntity->use && !weapon->IsVip() && weapon->GetLevel() <= chapter;
    if (!isOnSale || weapon->WeaponTypeGet() != WeaponType::Sniper) continue;
    const auto [coins, diamonds] = weapon->GetUnlockPrice();
    // A rifle that costs diamonds as well as coins is left out, and so is one that costs nothing.
    if (coins > 0 && diamonds == 0) rifles.push_back(weapon.get());
  }
  // Stable, so that rifles of one price keep the pool's order.
  std::ranges::stable_sort(rifles, {}, [](const WeaponData* rifle) { return rifle->GetUnlockPrice().coin; });
  return rifles;
}

// Goes from the cheapest rifle upwards and takes the first that can be upgraded to what the
// mission asks. Upgrades don't count in the price: a cheap rifle with five of them wins over a
// dearer one with none.
void ArmFor(const MissionEntity& mission) {
  for (WeaponData* const rifle : RiflesForCoins(MissionsManager::GetMissionChapter(&mission))) {
    // Each upgrade costs 1 here, so the cheapest plan is the one with the fewest steps.
    const std::optional<UpgradePlan> fewest = UpgradeAdvisor::CheapestPlan(
        *rifle,
        [&](WeaponProperty stats) { return Requirements::StatsSuffice(Requirements::CompareStats(stats, mission)); },
        [](const ComponentData&, int) { return 1; });
    // No plan means that even upgrades don't make this rifle do, so the next dearer one is tried.
    if (!fewest) continue;
    rifle->Unlock();
    rifle->WeaponIsNew();
    // A plan may be empty, when the rifle does as it is.
    for (const ComponentCategory part : fewest->steps) rifle->Upgrade(part);
    WeaponManager::Instance().SelectWeapon(rifle->id);
    Log::Info("The rifle for {0} is {1}, with {2} upgrades", mission.id, rifle->weaponEntity->name,
              fewest->steps.size());
    return;
  }
  throw std::runtime_error(Format("No rifle for coins meets what {0} asks", mission.id));
}

// No mission is chosen yet, and all is stored.
void LeaveAsAfterAStart() {
  // The chosen mission is held in two places, and both are cleared before the preferences are
  // committed.
  GameController::Instance().SetCurMissionEntity(nullptr);
  FairyUIManager::Instance().curmissionEntity = nullptr;
  Prefs().CommitAll();
}

}  // namespace

void PrepareProgress(const std::string& missionId) {
  const ConfigManager& tables = ConfigManager::Instance();
  const MissionEntity* const goal = tables.GetMissionEntity(missionId);
  // Checked before anything is changed, so an unknown mission leaves the player untouched.
  if (!goal) throw std::runtime_error(Format("There is no mission {0}", missionId));

  for (const MissionEntity& row : tables.lstMissionEntity) {
    if (row.open && ComesBefore(MissionId::Parse(row.id), MissionId::Parse(missionId))) PassMission(row);
  }
  // True only for goals beyond Main_01_03. Somebody who is about to play that mission gets no
  // rifle here.
  if (MissionsManager::Instance().CheckMissionPass(kLastMissionOnLoan)) {
    WeaponManager::Instance().UnlockWeapon(ConstsHelper::FIRST_WEAPONID);
    ArmFor(*goal);
  }
  // He has had the day's recommendations of leads, which would cover the home screen.
  for (int seen = 0; seen < QZSDKManager::Instance().roleRecomTime; ++seen) AdsRoleMgr::Instance().SaveAdsTime();
  LeaveAsAfterAStart();
}

void PrepareFinishedCampaign() {
  PrepareProgress(kLastMission);
  // Can't be null: PrepareProgress would have thrown for the same id.
  PassMission(*ConfigManager::Instance().GetMissionEntity(kLastMission));
  // Needed again, as PassMission has chosen a mission and changed preferences since the first
  // commit.
  LeaveAsAfterAStart();
}
