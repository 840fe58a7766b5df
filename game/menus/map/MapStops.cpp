#include "game/menus/map/MapStops.h"

#include <algorithm>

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

}  // namespace

Vec2 MapStops::PlaceOf(int chapter, int level) {
  const MapStopEntity* const stop = StopOf(chapter, level);
  return stop ? Vec2{stop->x, stop->y} : Vec2();
}

Vec2 MapStops::PlaceOf(const MissionEntity& mission) {
  constexpr int kAhead = 3;  // beyond the stops that are shown
  const MissionId id = MissionId::Parse(mission.id);
  const bool waits = &mission == OpenBoss(id.chapter) && !LastBossStanding(id.chapter);
  return PlaceOf(id.chapter, waits ? std::min(FarthestLevel(id.chapter) + kAhead, id.level) : id.level);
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
