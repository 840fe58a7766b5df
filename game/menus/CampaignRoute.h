#pragma once

struct MissionEntity;

enum class LevelStatus {
  Passed,
  Next,         // the one that leads on
  Locked,       // an earlier one is not passed
  ComingLater,  // the tables know it, but its level is not in the game
};

// The player's way along the main line of the campaign. It leads past missions whose levels are not in the game.
namespace CampaignRoute {

// The first three missions follow each other without the menus.
inline constexpr int kOpeningLevels = 3;

// The one of those that the player is at; null when they are behind him.
const MissionEntity* OpeningMission();

bool IsInGame(const MissionEntity& mission);
LevelStatus StatusOf(const MissionEntity& mission);
// The chapter's first mission that can be played and is not passed; null when none is left.
const MissionEntity* NextMission(int chapter);
// Where the map opens a chapter: on the next mission, else on the last one passed, else on its first.
const MissionEntity* SuggestedMission(int chapter);
int CountPassed(int chapter);
// Whether all that the game has of the chapter is passed, and the rest is still to come.
bool AwaitsMissions(int chapter);
bool IsChapterOpen(int chapter);

}  // namespace CampaignRoute
