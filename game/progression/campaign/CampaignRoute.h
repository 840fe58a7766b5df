#pragma once

struct MissionEntity;

enum class LevelStatus {
  Passed,
  Next,    // the one that leads on
  Locked,  // an earlier one is not passed
};

// The place to ask how far the player is. His way through the campaign leads past rows that are not `open`.
namespace CampaignRoute {

// The first three missions follow each other without the menus.
inline constexpr int kOpeningLevels = 3;

// Money missions open after this level of the first chapter; a chapter's first boss after that one of its own.
inline constexpr int kLevelBeforeSpecials = 6;
inline constexpr int kLevelBeforeBosses = 10;

// A level of the main line, or a boss. Under `TestNeed::testLevel` each is.
bool IsPassed(int chapter, int level);
int CountPassed(int chapter);  // without bosses
int CountUnpassed();           // of all chapters, with bosses

// The highest that is open on the map.
int FarthestChapter();
bool IsChapterOpen(int chapter);
bool AreSpecialsOpen();
bool AreBossesOpen(int chapter);

// A money mission is never passed: it pays in full each time.
LevelStatus StatusOf(const MissionEntity& mission);
bool CanBePlayed(const MissionEntity& mission);

// The opening mission that the player is at; null when they are behind him.
const MissionEntity* OpeningMission();
// The chapter's first mission that can be played and is not passed, and its first boss who is not beaten; null when
// none is left.
const MissionEntity* NextMission(int chapter);
const MissionEntity* NextBoss(int chapter);
// The way to the next chapter leads past them.
bool AreOnlyBossesLeft(int chapter);
// Where the map opens a chapter, and the list of its bosses: on the next one, else on the last.
const MissionEntity* SuggestedMission(int chapter);
const MissionEntity* SuggestedBoss(int chapter);
// What home and a won mission point to: in the farthest chapter the boss on whom the map would open, else the next
// mission. When all are passed, a boss of the last chapter, who pays best, and each day another one.
const MissionEntity* MissionOfTheDay();

}  // namespace CampaignRoute
