#include "game/progression/modes/TowerDefenseMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<TowerDefenseMgr> kTowerChanges{
    {"SetAdsTime", [](auto& tower) { tower.SetAdsTime(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& tower) { tower.SetAdsTime(); }},
};

}  // namespace
