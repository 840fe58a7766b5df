/*
 * Adds the rows for races, cars and extra missions.
 */
#include "game/data/ConfigManager.h"
#include "game/data/rows/ExMissionEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/ExMissionMgr.h"
#include "game/progression/modes/RacingCarMgr.h"
#include "game/progression/modes/RacingMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<RacingMgr> kRacingChanges{
    {"RegisterPass", [](auto& racing) { racing.RegisterPass("Racing_01_02"); }},
    {"UpdateBestDis", [](auto& racing) { racing.UpdateBestDis(1234); }},
    {"UpdateBestScore", [](auto& racing) { racing.UpdateBestScore(707); }},
};

// CarAsReward ignores its owner and goes through ItemManager, yet the car must turn up in the
// record of RacingCarMgr, which is the one compared.
const ChangesOf<RacingCarMgr> kCarChanges{
    {"SelectCar", [](auto& cars) { cars.SelectCar("102"); }},
    {"UpgradeCar", [](auto& cars) { cars.UpgradeCar("101"); }},
    {"CarAsReward", [](auto&) { ItemManager::Instance().AddAllReward("Car_103_1", Popup::No); }},
};

// Read at the time of the call, because the rows are built before a game has loaded its tables.
const ExMissionEntity& FirstExtra() { return ConfigManager::Instance().lstExMissionEntity[0]; }

const ChangesOf<ExMissionMgr> kExtraChanges{
    {"SetLevelPass", [](auto& extras) { extras.SetLevelPass(FirstExtra()); }},
    {"SetLevelAniPass", [](auto& extras) { extras.SetLevelAniPass(FirstExtra()); }},
    {"SaveFreeCarGet", [](auto& extras) { extras.SaveFreeCarGet(); }},
};

}  // namespace
