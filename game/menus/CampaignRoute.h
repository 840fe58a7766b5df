#pragma once

struct MissionEntity;

enum class LevelStatus {
  Passed,
  Next,         // the one that leads on
  Locked,       // an earlier one is not passed
  ComingLater,  // the tables know it, but its level is not in the game
};

// The player's way through the campaign. It leads past missions whose levels are not in the game.
namespace CampaignRoute {

// The first three missions follow each other without the menus.
inline constexpr int kOpeningLevels = 3;

// Money missions open after this level of the first chapter; a chapter's first boss after that one of its own.
inline constexpr int kLevelBeforeSpecials = 6;
inline constexpr int kLevelBeforeBosses = 10;

// The opening mission that the player is at; null when they are behind him.
const MissionEntity* OpeningMission();

bool IsInGame(const MissionEntity& mission);
// A money mission is never passed: it pays in full each time.
LevelStatus StatusOf(const MissionEntity& mission);
bool CanBePlayed(const MissionEntity& mission);
// The chapter's first mission that can be played and is not passed; null when none is left.
const MissionEntity* NextMission(int chapter);
// Where the map opens a chapter: on the next mission, else on the last one passed, else on its first.
const MissionEntity* SuggestedMission(int chapter);
int CountPassed(int chapter);
// Whether all that the game has of the chapter is passed, and the rest is still to come.
bool AwaitsMissions(int chapter);
bool IsChapterOpen(int chapter);

bool AreSpecialsOpen();
// The chapter's next money mission by lot, which uses it up; while the game has none of them, any. Null without rows.
const MissionEntity* DrawSpecial(int chapter);
bool AreBossesOpen(int chapter);
// The chapter's first boss who is in the game and not beaten; null when none is left.
const MissionEntity* NextBoss(int chapter);

}  // namespace CampaignRoute
