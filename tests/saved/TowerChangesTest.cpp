/*
 * Names the saved changes of TowerDefenseMgr, each with the call that makes it; the new day starts
 * from a state in which SetAdsTime has run.
 */
#include "game/progression/modes/TowerDefenseMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<TowerDefenseMgr> kTowerChanges{
    {"RegisterPlayTimes", [](auto& tower) { tower.RegisterPlayTimes(); }},
    {"UpdatePrevPlayDate", [](auto& tower) { tower.UpdatePrevPlayDate(); }},
    {"SucessWindowSet", [](auto& tower) { tower.SucessWindowSet(); }},
    {"GetTowerDefenseCandy",
     [](auto& tower) {
       // Passed only because the call takes them; nothing reads them afterwards.
       int coins = 0;
       int candy = 0;
       tower.GetTowerDefenseCandy(30, coins, candy);
     }},
    {"RegisterHeld", [](auto& tower) { tower.RegisterHeld("Tower_01_01"); }},
    {"SetAdsTime", [](auto& tower) { tower.SetAdsTime(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& tower) { tower.SetAdsTime(); }},
};

}  // namespace
