#pragma once

#include "game/menus/map/MapRoute.h"

struct MissionEntity;

// Where on the picture of its chapter each mission is, and which of them leads on.
namespace MapStops {

inline constexpr int kAhead = 2;  // stops that are shown beyond the next mission

Vec2 PlaceOf(int chapter, int level);
// A boss who can be played while missions are left waits beside the way, at its turn-off.
Vec2 PlaceOf(const MissionEntity& mission);
// Whether he is such a boss.
bool WaitsBesideTheWay(const MissionEntity& mission);
// The last stop before the next mission: nobody has to play that first.
int TurnOff(int chapter);
// Of the prize wheel that a mission leaves behind: beside the way, where no finger that means a stop meets it.
Vec2 PlaceOfWheel(int chapter, int level);
// From the level before.
MapRoute::Leg WayTo(int chapter, int level);

// The next boss of the chapter, once he can be played.
const MissionEntity* OpenBoss(int chapter);
// The same, once only bosses are left.
const MissionEntity* LastBossStanding(int chapter);
// The farthest mission of the chapter that is open.
const MissionEntity* FarthestMission(int chapter);
int FarthestLevel(int chapter);
// The last stop on show. Once no mission is left, the way goes on past the bosses who are settled.
int LastLevelOnShow(int chapter);

}  // namespace MapStops
