#include "game/menus/map/MapStops.h"

#include <algorithm>
#include <cmath>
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

// Of the places around the stop, the one that is farthest from all other stops.
Vec2 FreePlaceBeside(int chapter, int level) {
  constexpr float kAway = 150;
  constexpr int kDirections = 16;
  constexpr Rect kInReach = {200, 190, 1500, 460};  // what the window's buttons leave free of any map
  const Vec2 middle = MapStops::PlaceOf(chapter, level);
  Vec2 best = middle;
  float mostRoom = -1;
  for (int direction = 0; direction < kDirections; ++direction) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(direction) / kDirections;
    const Vec2 place = middle + Vec2{std::cos(angle), std::sin(angle)} * kAway;
    if (!kInReach.Contains(place)) continue;
    float room = kAway;
    for (int other = 1; other <= level + MapStops::kAhead; ++other) {
      if (StopOf(chapter, other)) room = std::min(room, Distance(place, MapStops::PlaceOf(chapter, other)));
    }
    if (room <= mostRoom) continue;
    mostRoom = room;
    best = place;
  }
  return best;
}

}  // namespace

Vec2 MapStops::PlaceOf(int chapter, int level) {
  const MapStopEntity* const stop = StopOf(chapter, level);
  return stop ? Vec2{stop->x, stop->y} : Vec2();
}

Vec2 MapStops::PlaceOf(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  return WaitsBesideTheWay(mission) ? FreePlaceBeside(id.chapter, FarthestLevel(id.chapter))
                                    : PlaceOf(id.chapter, id.level);
}

bool MapStops::WaitsBesideTheWay(const MissionEntity& mission) {
  const int chapter = MissionId::Parse(mission.id).chapter;
  return &mission == OpenBoss(chapter) && !LastBossStanding(chapter);
}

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

const MissionEntity* MapStops::LastBossStanding(int chapter) {
  return CampaignRoute::AreOnlyBossesLeft(chapter) ? CampaignRoute::NextBoss(chapter) : nullptr;
}

const MissionEntity* MapStops::FarthestMission(int chapter) {
  const MissionEntity* const boss = LastBossStanding(chapter);
  return boss ? boss : CampaignRoute::SuggestedMission(chapter);
}

int MapStops::FarthestLevel(int chapter) {
  const MissionEntity* const farthest = FarthestMission(chapter);
  return farthest ? MissionId::Parse(farthest->id).level : 1;
}

int MapStops::LastLevelOnShow(int chapter) {
  if (CampaignRoute::NextMission(chapter))
    return std::min(FarthestLevel(chapter) + kAhead, ConstsHelper::MaxLevelCount);
  return LastBossStanding(chapter) ? FarthestLevel(chapter) : ConstsHelper::MaxBossLevelCount;
}
