/*
 * Answers where the player stands in the campaign, from the mission table and the passes that
 * `MissionsManager` knows. `NextMission` and `NextBoss` look for the first open row not yet
 * passed, and the status of a level, the opening of bosses and the suggestions for map and home
 * are built on these two. It holds no state, so each answer follows the latest pass.
 */
#include "game/progression/campaign/CampaignRoute.h"

#include <algorithm>

#include "game/core/ConstsHelper.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/MissionsManager.h"

namespace CampaignRoute {

bool IsPassed(int chapter, int level) { return MissionsManager::Instance().CheckMissionPass(chapter, level); }

int CountPassed(int chapter) {
  int passed = 0;
  for (int level = 1; level <= ConstsHelper::MaxLevelCount; ++level) passed += IsPassed(chapter, level) ? 1 : 0;
  return passed;
}

int CountUnpassed() {
  return static_cast<int>(std::ranges::count_if(ConfigManager::Instance().lstMissionEntity, [](const auto& row) {
    return row.open && MissionsManager::GetMissType(&row) == MissionType::Main &&
           !MissionsManager::Instance().CheckMissionPass(row.id);
  }));
}

int FarthestChapter() { return MissionsManager::Instance().GetPassMaxChapter(); }

bool IsChapterOpen(int chapter) { return TestNeed::Instance().testLevel || chapter <= FarthestChapter(); }

bool AreSpecialsOpen() { return IsPassed(1, kLevelBeforeSpecials); }

bool AreBossesOpen(int chapter) {
  const MissionEntity* const next = NextMission(chapter);
  // While level 10 is next the bosses stay shut; once level 11 is, they open. No next mission
  // means that the main line is done, which opens them too.
  return IsChapterOpen(chapter) && (!next || MissionId::Parse(next->id).level > kLevelBeforeBosses);
}

LevelStatus StatusOf(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  if (!mission.open || !IsChapterOpen(id.chapter)) return LevelStatus::Locked;
  // Has to come before the question of passes, because a money mission stays playable however
  // often it was won.
  if (id.type == MissionType::Special) return AreSpecialsOpen() ? LevelStatus::Next : LevelStatus::Locked;
  if (IsPassed(id.chapter, id.level)) return LevelStatus::Passed;
  // Rows are compared by address, so `mission` must be the table's own row; a copy would never
  // count as next.
  const bool isNext =
      id.IsBoss() ? AreBossesOpen(id.chapter) && NextBoss(id.chapter) == &mission : NextMission(id.chapter) == &mission;
  return isNext ? LevelStatus::Next : LevelStatus::Locked;
}

bool CanBePlayed(const MissionEntity& mission) {
  const LevelStatus status = StatusOf(mission);
  return status == LevelStatus::Passed || status == LevelStatus::Next;
}

// Goes by passes alone and doesn't look at `open`.
const MissionEntity* OpeningMission() {
  for (int level = 1; level <= kOpeningLevels; ++level) {
    if (!IsPassed(1, level)) return ConfigManager::Instance().GetMissionEntity(1, level);
  }
  return nullptr;
}

const MissionEntity* NextMission(int chapter) {
  for (int level = 1; level <= ConstsHelper::MaxLevelCount; ++level) {
    const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
    // A missing or closed row is stepped over and doesn't end the search.
    if (mission && !IsPassed(chapter, level) && mission->open) return mission;
  }
  return nullptr;
}

const MissionEntity* NextBoss(int chapter) {
  for (const MissionEntity* const boss : MissionsManager::GetBossEntity(chapter)) {
    if (!IsPassed(chapter, MissionId::Parse(boss->id).level) && boss->open) return boss;
  }
  return nullptr;
}

bool AreOnlyBossesLeft(int chapter) { return !NextMission(chapter) && NextBoss(chapter); }

const MissionEntity* SuggestedMission(int chapter) {
  const MissionEntity* const next = NextMission(chapter);
  return next ? next : ConfigManager::Instance().GetMissionEntity(chapter, ConstsHelper::MaxLevelCount);
}

const MissionEntity* SuggestedBoss(int chapter) {
  const MissionEntity* const next = NextBoss(chapter);
  return next ? next : ConfigManager::Instance().GetMissionEntity(chapter, ConstsHelper::MaxBossLevelCount);
}

// A due boss goes first, then the next mission of the farthest chapter. After that the day picks:
// with 3 bosses, day 100 gives 100 % 3 = 1, the second one. The check for an empty list also keeps
// the remainder from dividing by zero.
const MissionEntity* MissionOfTheDay() {
  const int chapter = FarthestChapter();
  if (const MissionEntity* const boss = MissionsManager::Instance().DueBoss(chapter)) return boss;
  if (const MissionEntity* const next = NextMission(chapter)) return next;
  const MissionsManager::Rows bosses = MissionsManager::GetBossEntity(chapter);
  return bosses.empty() ? nullptr : bosses[TimeMgr::Instance().NowTime().DayOfYear() % bosses.size()];
}

}  // namespace CampaignRoute
