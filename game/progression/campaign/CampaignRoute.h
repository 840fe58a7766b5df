#pragma once

struct MissionEntity;

enum class LevelStatus {
  Passed,
  Next,    // the one that leads on
  Locked,  // an earlier one is not passed
};

// The player's way through the campaign. It leads past rows that are not `open`.
namespace CampaignRoute {

// The first three missions follow each other without the menus.
inline constexpr int kOpeningLevels = 3;

// Money missions open after this level of the first chapter; a chapter's first boss after that one of its own.
inline constexpr int kLevelBeforeSpecials = 6;
inline constexpr int kLevelBeforeBosses = 10;

// The opening mission that the player is at; null when they are behind him.
const MissionEntity* OpeningMission();

// A money mission is never passed: it pays in full each time.
LevelStatus StatusOf(const MissionEntity& mission);
bool CanBePlayed(const MissionEntity& mission);
// The chapter's first mission that can be played and is not passed; null when none is left.
const MissionEntity* NextMission(int chapter);
// Where the map opens a chapter: on the next mission, else on its last.
const MissionEntity* SuggestedMission(int chapter);
// What the home screen names: the next mission of the farthest chapter, else its next boss. When all are passed, a boss
// of the last chapter, who pays best, and each day another one.
const MissionEntity* MissionOfTheDay();
int CountPassed(int chapter);
bool IsChapterOpen(int chapter);

bool AreSpecialsOpen();
bool AreBossesOpen(int chapter);
// The chapter's first boss who is not beaten; null when none is left.
const MissionEntity* NextBoss(int chapter);

}  // namespace CampaignRoute
