/*
 * Tells where the player stands in the campaign, from the mission table, the record of passed
 * missions and the presence of a level's files. Status, suggestion and the wait for more missions
 * build on `NextMission`. Nothing is stored here, so answers are worked out anew at each call.
 */
#include "game/menus/CampaignRoute.h"

#include "engine/storage/FileStore.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameController.h"
#include "game/core/TestNeed.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/progression/campaign/MissionsManager.h"

namespace {

const MissionEntity* RowOf(int chapter, int level) {
  return ConfigManager::Instance().GetMissionEntity(chapter, level);
}

bool IsPassed(int chapter, int level) { return MissionsManager::Instance().CheckMissionPass(chapter, level); }

}  // namespace

namespace CampaignRoute {

const MissionEntity* OpeningMission() {
  for (int level = 1; level <= kOpeningLevels; ++level) {
    if (!IsPassed(1, level)) return RowOf(1, level);
  }
  return nullptr;
}

// A row that is not open fails at once. After that, `applyAB` decides whether the level is sought
// among the asset bundles or as a template file.
bool IsInGame(const MissionEntity& mission) {
  if (!mission.open) return false;
  if (GameController::Instance().applyAB)
    return BundlesManager::Instance().GetAssetBundleState(mission.level) != nullptr;
  return Files().Exists(Format("templates/Bundles/MissionPrefabs/{0}.xml", mission.level));
}

LevelStatus StatusOf(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  // Tested before the pass, so a passed mission whose level is absent counts as coming later.
  if (!IsInGame(mission)) return LevelStatus::ComingLater;
  if (IsPassed(id.chapter, id.level)) return LevelStatus::Passed;
  return IsChapterOpen(id.chapter) && NextMission(id.chapter) == &mission ? LevelStatus::Next : LevelStatus::Locked;
}

// Gaps are stepped over: with level 4 passed and 5 not in the game, 6 is next.
const MissionEntity* NextMission(int chapter) {
  for (int level = 1; level <= ConstsHelper::MaxLevelCount; ++level) {
    const MissionEntity* const mission = RowOf(chapter, level);
    if (mission && !IsPassed(chapter, level) && IsInGame(*mission)) return mission;
  }
  return nullptr;
}

const MissionEntity* SuggestedMission(int chapter) {
  if (const MissionEntity* const next = NextMission(chapter)) return next;
  // Stops above level 1, which is the last resort and is returned even if it is not in the game.
  for (int level = ConstsHelper::MaxLevelCount; level > 1; --level) {
    const MissionEntity* const mission = RowOf(chapter, level);
    if (mission && IsInGame(*mission)) return mission;
  }
  return RowOf(chapter, 1);
}

int CountPassed(int chapter) {
  int passed = 0;
  for (int level = 1; level <= ConstsHelper::MaxLevelCount; ++level) passed += IsPassed(chapter, level) ? 1 : 0;
  return passed;
}

bool AwaitsMissions(int chapter) { return !NextMission(chapter) && CountPassed(chapter) < ConstsHelper::MaxLevelCount; }

bool IsChapterOpen(int chapter) {
  return TestNeed::Instance().testLevel || chapter <= MissionsManager::Instance().GetPassMaxChapter();
}

}  // namespace CampaignRoute
