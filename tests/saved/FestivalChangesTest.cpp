/*
 * Adds the rows for the festival's task and hall and for its sugar shop.
 */
#include "game/progression/festivals/FestivalManager.h"
#include "game/progression/festivals/SugarShopMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

// Both daily checks need something done on an earlier day. The comma in `given` keeps that order:
// first the deed, then the new day, and only then the check as the change.
const ChangesOf<FestivalManager> kFestivalChanges{
    {"SetTaskComplete", [](auto& festival) { festival.SetTaskComplete(); }},
    {"GetHallReward", [](auto& festival) { festival.GetHallReward(0); }},
    {"SaveTodayJoinHall", [](auto& festival) { festival.SaveTodayJoinHall(); }},
    {"CheckRefresh", [](auto& festival) { festival.CheckRefresh(); },
     /*given=*/[](auto& festival) { festival.SetTaskComplete(), BeginNewDay(); }},
    {"CheckJoinHallTime", [](auto& festival) { festival.CheckJoinHallTime(); },
     /*given=*/[](auto& festival) { festival.SaveTodayJoinHall(), BeginNewDay(); }},
};

const ChangesOf<SugarShopMgr> kSugarShopChanges{
    {"AddEntity", [](auto& shop) { shop.AddEntity("8"); }},
    {"ChangeGet", [](auto& shop) { shop.ChangeGet("1"); }},
};

}  // namespace
