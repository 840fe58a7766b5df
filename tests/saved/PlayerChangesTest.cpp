/*
 * Adds the rows for the player's settings, level and daily counters, for the roles and for the
 * reward tracks of videos. Each value set here has to differ from what a first run holds, or the
 * row fails for changing nothing.
 */
#include "game/core/GameManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/progression/AdsRoleMgr.h"
#include "game/progression/PlayerRoleMgr.h"
#include "tests/saved/SavedChanges.h"

namespace {

// Adds just the experience still missing, so the level rises whatever the first run starts with.
void GainLevel(GameManager& player) { player.AddExp(player.GetNeedExp()); }

// Where the starting value isn't certain, the row makes sure of a difference: picture quality is
// set to High before Low, and the evaluation flag is flipped, not set. SetRewardReceive needs a
// level gained before, and MapAdsTimeReduce a time that was set.
const ChangesOf<GameManager> kPlayerChanges{
    {"SetLanguage", [](auto& player) { player.SetLanguage("Romanian"); }},
    {"SetSensitivityNormal", [](auto& player) { player.SetSensitivityNormal(0.7f); }},
    {"SetSensitivityScope", [](auto& player) { player.SetSensitivityScope(0.7f); }},
    {"SetYAxis", [](auto& player) { player.SetYAxis(true); }},
    {"SetGameLayout", [](auto& player) { player.SetGameLayout(1); }},
    {"SetPictureQuality", [](auto& player) { player.SetPictureQuality(PictureQualityType::Low); },
     /*given=*/[](auto& player) { player.SetPictureQuality(PictureQualityType::High); }},
    {"SetBloodEffect", [](auto& player) { player.SetBloodEffect(false); }},
    {"SetSoundValue", [](auto& player) { player.SetSoundValue(0.3f); }},
    {"SetMusicValue", [](auto& player) { player.SetMusicValue(0.3f); }},
    {"SetCountryId", [](auto& player) { player.SetCountryId(12); }},
    {"SetPlayerLevel", [](auto& player) { player.SetPlayerLevel(3); }},
    {"SetNowPlayerExp", [](auto& player) { player.SetNowPlayerExp(3); }},
    {"AddExp", [](auto& player) { player.AddExp(1); }},
    {"GainLevel", GainLevel},
    {"SetRewardReceive", [](auto& player) { player.SetRewardReceive(); }, /*given=*/GainLevel},
    {"SetMainPassIndex", [](auto& player) { player.SetMainPassIndex(2); }},
    {"SetSpecialPassIndex", [](auto& player) { player.SetSpecialPassIndex(2); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& player) { player.SetMainPassIndex(2); }},
    {"SetMapAdsTime", [](auto& player) { player.SetMapAdsTime(); }},
    {"MapAdsTimeReduce", [](auto& player) { player.MapAdsTimeReduce(); },
     /*given=*/[](auto& player) { player.SetMapAdsTime(); }},
    {"SetCanShowEvaluationWindow",
     [](auto& player) { player.SetCanShowEvaluationWindow(!player.CanShowEvaluationWindow()); }},
    {"SaveGiftShow", [](auto& player) { player.SaveGiftShow(); }},
    {"SaveIosUnlock", [](auto& player) { player.SaveIosUnlock(); }},
    {"SaveIosAniUnlock", [](auto& player) { player.SaveIosAniUnlock(); }},
};

// Must be a role that a first run doesn't own, since unlocking an owned one would change nothing.
// It is looked up at each call because the rows are built before a game has loaded its tables.
const std::string& LastRole() { return ConfigManager::Instance().lstPlayerRoleEntity.GetList().back().id; }

// Unlocks without selecting, so that the rows which select the role afterwards still have a change
// to make.
void UnlockLastRole(PlayerRoleMgr& roles) { roles.RoleUnlock(LastRole(), PlayerRoleMgr::Select::No); }

const ChangesOf<PlayerRoleMgr> kRoleChanges{
    {"RoleUnlock", UnlockLastRole},
    {"SetlectId", [](auto& roles) { roles.SetlectId(LastRole()); }, /*given=*/UnlockLastRole},
    {"SelectShowID", [](auto& roles) { roles.SelectShowID(LastRole()); }, /*given=*/UnlockLastRole},
    {"Grant", [](auto& roles) { roles.Grant({.getRewardType = GetRewardType::Role, .id = LastRole()}); }},
};

// NewDay follows a saved video, which gives the day something to alter.
const ChangesOf<AdsRoleMgr> kTrackChanges{
    {"WatchAdsTime", [](auto& tracks) { tracks.WatchAdsTime(1); }},
    {"ReceiveReward", [](auto& tracks) { tracks.ReceiveReward(0, 2); }},
    {"ReceiveAllReward", [](auto& tracks) { tracks.ReceiveAllReward(1); }},
    {"SaveAdsTime", [](auto& tracks) { tracks.SaveAdsTime(); }},
    {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& tracks) { tracks.SaveAdsTime(); }},
};

}  // namespace
