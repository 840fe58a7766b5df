#include "game/progression/modes/TowerDefenseMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<TowerDefenseMgr> kTowerChanges{
    {"RegisterPlay", [](auto& tower) { tower.RegisterPlay(); }},
    {"SucessWindowSet", [](auto& tower) { tower.SucessWindowSet(); }},
    {"GetTowerDefenseCandy",
     [](auto& tower) {
       int coins = 0;
       int candy = 0;
       tower.GetTowerDefenseCandy(30, coins, candy);
     }},
    {"SetAdsTime", [](auto& tower) { tower.SetAdsTime(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& tower) { tower.SetAdsTime(); }},
};

}  // namespace
