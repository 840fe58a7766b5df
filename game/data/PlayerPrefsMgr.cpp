/*
 * Remembers for each mission which spins and rewards are used up, with one integer preference per
 * flag. The getters go through IsUnset and the setters through Set, which build the same key, and
 * no call here clears a flag again. GetSpinisOver_Home asks about the level that follows the given
 * one.
 */
#include "game/data/PlayerPrefsMgr.h"

#include "engine/base/Text.h"
#include "engine/storage/Preferences.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"

namespace {

// These begin the stored keys, so a changed prefix would make flags that players have already set
// look unset.
constexpr const char* kSpinOver = "SPIN_";
constexpr const char* kNormalSpinOver = "SPIN_NORMAL_OVER";
constexpr const char* kPassRewardTaken = "MISSION_LEVEL_ITEM_GET";

bool IsUnset(const char* flag, const MissionEntity& mission) { return Prefs().GetInt(flag + mission.id) == 0; }

void Set(const char* flag, const MissionEntity& mission) {
  Prefs().SetInt(flag + mission.id, 1);
  Prefs().Flush();
}

// Mission "1_2_3" leads to chapter 2, level 4. An id with fewer than three parts has no next
// level, so callers must expect null.
const MissionEntity* NextInChapter(const MissionEntity& mission) {
  const std::vector<std::string_view> parts = SplitViews(mission.id, '_');  // type, chapter, level
  if (parts.size() < 3) return nullptr;
  return ConfigManager::Instance().GetMissionEntity(ParseInt(parts[1]), ParseInt(parts[2]) + 1);
}

}  // namespace

bool PlayerPrefsMgr::GetSpinIsOver(const MissionEntity& mission) const { return IsUnset(kSpinOver, mission); }

bool PlayerPrefsMgr::GetSpinisOver_Home(const MissionEntity& mission) const {
  const MissionEntity* next = NextInChapter(mission);
  return next && GetSpinIsOver(*next);
}

void PlayerPrefsMgr::SetSpinIsOver(const MissionEntity& mission) { Set(kSpinOver, mission); }

bool PlayerPrefsMgr::GetNormalSpinINotOver(const MissionEntity& mission) const {
  return IsUnset(kNormalSpinOver, mission);
}

void PlayerPrefsMgr::SetNormalSpinisOver(const MissionEntity& mission) { Set(kNormalSpinOver, mission); }

bool PlayerPrefsMgr::GetMissionPassReward(const MissionEntity& mission) const {
  return IsUnset(kPassRewardTaken, mission);
}

void PlayerPrefsMgr::SaveGetMissionPassReward(const MissionEntity& mission) { Set(kPassRewardTaken, mission); }
