/*
 * Adds the rows for the home: its items, skills, black market and errands. The errand rows build
 * on each other's preparation, from a new day that draws the list to an errand already running.
 */
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

// A function, not a constant, because the rows are built before a test has started a game.
const BlackMarketShopEntity& FirstGoods() { return *HomeManager::GetShopDataByLevel(1).front(); }

// Serves both as the change of NewDay and as the preparation of rows that need errands to choose
// from.
void DrawErrands(HomeManager&) { BeginNewDay(); }

// The new day has to come first, since front() needs a list that isn't empty.
void StartAnErrand(HomeManager& home) {
  BeginNewDay();
  home.SetTaskStart(*home.GetEntrustTask().front());
}

// Looks the record up by the id of the first running errand, so it may be called only after
// StartAnErrand.
const EntrustTaskData& RunningErrand(HomeManager& home) {
  return *home.GetDataByTaskId(home.GetEntrustOnTask().front()->id);
}

const ChangesOf<HomeManager> kHomeChanges{
    {"SetItem", [](auto& home) { home.SetItem(HomeItemType::Chip, 77); }},
    {"AddBlackCoin", [](auto& home) { home.AddBlackCoin(); }},
    {"Cost", [](auto& home) { home.Cost(HomeItemType::BlackCoin, 1); }},
    {"UpgradeWorkBenchLevel", [](auto& home) { home.UpgradeWorkBenchLevel(); }},
    {"UnlockSkill", [](auto& home) { home.UnlockSkill(HomeSkill::AimAssist); }},
    {"UpgradeLevel", [](auto& home) { home.UpgradeLevel(HomeSkill::HpUp); }},
    {"Buy", [](auto& home) { home.BuyShopEntitySucessAction(FirstGoods()); }},
    {"RefreshBlackShop", [](auto& home) { home.RefreshBlackShop(); }},
    {"BlackMartLevelUP", [](auto& home) { home.BlackMartLevelUP(); }},
    {"NewDay", DrawErrands},
    {"SwitchTask", [](auto& home) { home.SwitchTask(*home.GetEntrustTask().front()); }, DrawErrands},
    {"SetTaskStart", [](auto& home) { home.SetTaskStart(*home.GetEntrustTask().front()); }, DrawErrands},
    {"SetTaskDataWeapon", [](auto& home) { home.SetTaskDataWeapon(RunningErrand(home), "102"); }, StartAnErrand},
    {"SetTaskTime", [](auto& home) { home.SetTaskTime(); }, StartAnErrand},
    {"TaskComplete", [](auto& home) { home.TaskComplete(RunningErrand(home)); }, StartAnErrand},
    {"CancelTaskData", [](auto& home) { home.CancelTaskData(RunningErrand(home)); }, StartAnErrand},
    {"UnlockEntrustCount", [](auto& home) { home.UnlockEntrustCount(); }},
    {"UpgradeEntrustLevel", [](auto& home) { home.UpgradeEntrustLevel(); },
     /*given=*/
     [](auto& home) {
       // Grants exactly what the upgrade costs, by joining its price list into one reward string,
       // so that the upgrade can be paid.
       ItemManager::Instance().AddAllReward(Join(home.curEntrustLevel().upgradeList, ","), Popup::No);
     }},
};

}  // namespace
