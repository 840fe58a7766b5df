/*
 * Works out where things stand on a chapter's map and how far the chapter is shown. Stops and the
 * bends between them come from the tables; a boss beside the way and the wheels get the roomiest
 * free place near their stop instead. The boss is placed without regard to wheels, and wheels then
 * keep clear of him, so the two don't depend on each other in a circle. Nothing is kept between
 * calls: places follow the campaign's progress.
 */
#include "game/menus/map/MapStops.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>
#include <numbers>

#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MapStopEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/campaign/CampaignRoute.h"

namespace {

const MapStopEntity* StopOf(int chapter, int level) {
  const ConfigManager& tables = ConfigManager::Instance();
  const MissionEntity* const mission = tables.GetMissionEntity(chapter, level);
  return mission ? tables.lstMapStopEntity.First(mission->id) : nullptr;
}

// Measures to the nearest point of the stretch, not of the endless line: from (0, 0) to (100, 0),
// a point at (150, 0) has share 1.5, cut to 1, and is 50 away. Start and end must differ, as the
// squared length divides.
float DistanceToWay(Vec2 point, Vec2 start, Vec2 end) {
  const Vec2 way = end - start;
  return Distance(point, start + way * Clamp01(Dot(point - start, way) / LengthSquared(way)));
}

// Whether dots lead to it. These need room as well.
enum class Joined { No, Yes };

// Of the places at these distances from a stop, the one that has most room: of equals the first, from the right
// upwards and round. More room than `enough` doesn't count.
Vec2 FreePlaceBeside(Vec2 middle, std::initializer_list<float> distances, float enough, const std::vector<Vec2>& taken,
                     Joined joined) {
  constexpr int kDirections = 32;
  constexpr float kRoomOfDots = 1.5f;               // they need so much less than a place
  constexpr Rect kInReach = {200, 190, 1500, 460};  // what the window's buttons leave free of any map
  Vec2 best = middle;
  // Below any real room, so even a place with none beats it. If no place is in reach, the middle
  // itself is returned.
  float mostRoom = -1;
  for (const float away : distances) {
    for (int direction = 0; direction < kDirections; ++direction) {
      // y grows downwards, so a negative angle leads up: direction 8 of 32 is straight above.
      const float angle = -2 * std::numbers::pi_v<float> * static_cast<float>(direction) / kDirections;
      const Vec2 place = middle + Vec2{std::cos(angle), std::sin(angle)} * away;
      if (!kInReach.Contains(place)) continue;
      // Starting from the cap makes 95 and 120 equal when 92 is enough; the earlier place then
      // stays, and so the nearer distance wins.
      float room = enough;
      for (const Vec2& other : taken) {
        room = std::min(room, Distance(place, other));
        // The dots start at the middle, so its distance to them is 0 and would leave no place any
        // room.
        if (joined == Joined::Yes && other != middle) {
          room = std::min(room, kRoomOfDots * DistanceToWay(other, middle, place));
        }
      }
      if (room <= mostRoom) continue;
      mostRoom = room;
      best = place;
    }
  }
  return best;
}

std::vector<Vec2> StopsUpTo(int chapter, int last) {
  std::vector<Vec2> places;
  for (int level = 1; level <= last; ++level) {
    if (StopOf(chapter, level)) places.push_back(MapStops::PlaceOf(chapter, level));
  }
  return places;
}

}  // namespace

Vec2 MapStops::PlaceOf(int chapter, int level) {
  const MapStopEntity* const stop = StopOf(chapter, level);
  return stop ? Vec2{stop->x, stop->y} : Vec2();
}

Vec2 MapStops::PlaceOf(const MissionEntity& mission) {
  constexpr float kEnough = 92;  // for his portrait when it is large
  constexpr float kLabel = 8;    // so much lower is the middle of the portrait and what is written below it
  const MissionId id = MissionId::Parse(mission.id);
  if (!WaitsBesideTheWay(mission)) return PlaceOf(id.chapter, id.level);
  std::vector<Vec2> taken = StopsUpTo(id.chapter, FarthestLevel(id.chapter) + kAhead);
  const Vec2 turnOff = PlaceOf(id.chapter, TurnOff(id.chapter));
  // Raising the others by 8 has the effect of lowering the portrait. The turn-off must stay as it
  // is, for FreePlaceBeside knows it by its equal place; moved, it would lie within 8 of the dots
  // and hold the room to 12 at most.
  for (Vec2& stop : taken) {
    if (stop != turnOff) stop.y -= kLabel;
  }
  return FreePlaceBeside(turnOff, {150, 185, 220}, kEnough, taken, Joined::Yes);
}

Vec2 MapStops::PlaceOfWheel(int chapter, int level) {
  constexpr float kEnough = 74;  // the next stop is large
  std::vector<Vec2> taken = StopsUpTo(chapter, ConstsHelper::MaxBossLevelCount);
  for (const int stop : {level, level + 1}) {
    const MapRoute::Leg way = WayTo(chapter, stop);
    taken.insert(taken.end(), way.begin(), way.end());
  }
  if (const MissionEntity* const boss = OpenBoss(chapter)) {
    // His portrait and what is written below it take more room than a stop.
    const Vec2 portrait = PlaceOf(*boss);
    for (const Vec2 part : {Vec2{-32, 0}, Vec2{32, 0}, Vec2{-32, 34}, Vec2{32, 34}}) taken.push_back(portrait + part);
  }
  // The stop itself is among the taken places, so at 70 the room is at most 70, and a place
  // farther out with the full 74 is preferred.
  return FreePlaceBeside(PlaceOf(chapter, level), {70, 84, 98}, kEnough, taken, Joined::No);
}

// Compares addresses, so the mission must be the very object that OpenBoss returns, not a copy.
bool MapStops::WaitsBesideTheWay(const MissionEntity& mission) {
  const int chapter = MissionId::Parse(mission.id).chapter;
  return &mission == OpenBoss(chapter) && !LastBossStanding(chapter);
}

int MapStops::TurnOff(int chapter) { return std::max(FarthestLevel(chapter) - 1, 1); }

// Leads from the stop before to this one. A way of "300,420 340,400" adds two bends; what can't be
// parsed is left out. Both ends are put in regardless, so a leg has the two points that drawing it
// needs.
MapRoute::Leg MapStops::WayTo(int chapter, int level) {
  MapRoute::Leg leg{PlaceOf(chapter, level - 1)};
  if (const MapStopEntity* const stop = StopOf(chapter, level)) {
    for (const std::string& bend : Split(stop->way, ' ')) {
      if (const auto point = TryParse<Vec2>(Replace(bend, ",", " "))) leg.push_back(*point);
    }
  }
  leg.push_back(PlaceOf(chapter, level));
  return leg;
}

const MissionEntity* MapStops::OpenBoss(int chapter) {
  const MissionEntity* const boss = CampaignRoute::NextBoss(chapter);
  return boss && CampaignRoute::CanBePlayed(*boss) ? boss : nullptr;
}

// Unlike OpenBoss, doesn't ask whether he can be played yet.
const MissionEntity* MapStops::LastBossStanding(int chapter) {
  return CampaignRoute::AreOnlyBossesLeft(chapter) ? CampaignRoute::NextBoss(chapter) : nullptr;
}

const MissionEntity* MapStops::FarthestMission(int chapter) {
  const MissionEntity* const boss = LastBossStanding(chapter);
  return boss ? boss : CampaignRoute::SuggestedMission(chapter);
}

// At least the first level when there is no mission, since the map takes 1 off for the row in its
// list.
int MapStops::FarthestLevel(int chapter) {
  const MissionEntity* const farthest = FarthestMission(chapter);
  return farthest ? MissionId::Parse(farthest->id).level : 1;
}

// Three cases: stops ahead are shown while a mission is next, none beyond the boss when only
// bosses are left, and the full count after that.
int MapStops::LastLevelOnShow(int chapter) {
  if (CampaignRoute::NextMission(chapter)) {
    return std::min(FarthestLevel(chapter) + kAhead, ConstsHelper::MaxLevelCount);
  }
  return LastBossStanding(chapter) ? FarthestLevel(chapter) : ConstsHelper::MaxBossLevelCount;
}
