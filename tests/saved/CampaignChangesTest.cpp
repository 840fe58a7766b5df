#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/campaign/SideTaskManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<MissionsManager> kCampaignChanges{
    {"RegisterMainPass", [](auto& missions) { missions.RegisterMainPass("Main_01_01"); }},
    {"SetMissionShow", [](auto& missions) { missions.SetMissionShow("Main_01_01"); }},
    {"SetMissionPrograssShow", [](auto& missions) { missions.SetMissionPrograssShow(1, 2); }},
};

// Its table is empty, so the task is one that an earlier version had.
const ChangesOf<SideTaskManager> kSideTaskChanges{
    {"SetDataShowAni", [](auto& tasks) { tasks.SetDataShowAni("Old"); },
     /*given=*/[](auto& tasks) { tasks.Load(SideTaskDatas{{{.taskid = "Old"}}}); }},
};

}  // namespace
