#include "game/progression/campaign/MissionsManager.h"
#include "tests/saved/SavedChanges.h"

namespace {

const ChangesOf<MissionsManager> kCampaignChanges{
    {"RegisterMainPass", [](auto& missions) { missions.RegisterMainPass("Main_01_01"); }},
    {"SetMissionShow", [](auto& missions) { missions.SetMissionShow("Main_01_01"); }},
    {"SetMissionPrograssShow", [](auto& missions) { missions.SetMissionPrograssShow(1, 2); }},
};

}  // namespace
