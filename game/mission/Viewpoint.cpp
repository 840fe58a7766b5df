/*
 * Works out how far the player can make out a man through a scope or camera, and reports actors
 * who stand or stop beyond that. The rifle's scope level follows from the mission's row, and the
 * level picks the field of view from which `Reach` is calculated.
 */
#include "game/mission/Viewpoint.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/storage/XmlFile.h"
#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/npc/actions/ActorRoutes.h"
#include "game/npc/machine/BossTeleport.h"
#include "game/player/PlayerController.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/weapons/WeaponData.h"

namespace {

bool LendsWeapon(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  const LevelEntity* const level = ConfigManager::Instance().GetLevelEntity(mission.level);
  return (id == MissionId::Main(1, id.level) && id.level <= PlayerController::kLastLevelWithLentRifle) ||
         (level && !level->trialWeapon.empty());
}

// That of a lent weapon, or the lowest that the row accepts.
int ScopeLevelIn(const MissionEntity& mission) {
  if (LendsWeapon(mission)) return WeaponData::kMaxLevel;
  // Any rifle will do: their scopes are alike.
  WeaponData rifle(*ConfigManager::Instance().GetWeaponEntity(ConstsHelper::GUIDE_WEAPONID), nullptr);
  // Goes upward, so the first level with enough zoom is the lowest. If none below the top has it,
  // the top level is taken unchecked.
  for (int level = 0; level < WeaponData::kMaxLevel; ++level) {
    rifle.UpdateData(level);
    if (rifle.weaponProperty->zoomLevels >= mission.maxZoom) return level;
  }
  return WeaponData::kMaxLevel;
}

}  // namespace

Viewpoint Viewpoint::OfRifle(Vec3 eye, const MissionEntity& mission) {
  const int scopeLevel = ScopeLevelIn(mission);
  // The level is used as an index, so `FOVMin` needs an entry for `kMaxLevel` too.
  return {Format("a scope of level {0}", scopeLevel), eye, ConstsHelper::FOVMin[scopeLevel]};
}

Viewpoint Viewpoint::OfMonitor(Vec3 eye) { return {"a surveillance camera", eye, ConstsHelper::FOVMin_Monitor.back()}; }

std::vector<Vec3> Viewpoint::WaysOf(const SceneObject& actor) {
  std::vector<Vec3> points;
  for (MoveAction& route : RoutesOf(actor)) {
    route.GatherWaypoints(actor.Position());
    for (const Waypoint& waypoint : route.waypoints) points.push_back(waypoint.Position());
  }
  return points;
}

std::vector<Vec3> Viewpoint::StopsOf(const SceneObject& actor) {
  // The start is in the list from the outset, so it is never empty; `CheckSize` relies on that
  // when it takes the maximum.
  std::vector<Vec3> stops = {actor.Position()};
  for (const MoveAction& route : RoutesOf(actor)) {
    for (const Waypoint& waypoint : route.waypoints) {
      if (!waypoint.animElement.IsEmpty()) stops.push_back(waypoint.Position());
    }
  }
  if (const auto* const boss = actor.Find<BossTeleport>()) {
    for (const Ref<SceneObject>& point : boss->allPointList) {
      if (point) stops.push_back(point->Position());
    }
  }
  return stops;
}

// At distance d the screen shows a height of 2 * d * tan(half the angle). With 10 degrees and a
// share of 0.1, a man of 1.8 m gives 1.8 / (0.2 * 0.0875), about 103 m.
float Viewpoint::Reach() const { return kHeightOfMan / (2 * leastShare * std::tan(Radians(fieldOfView / 2))); }

void Viewpoint::CheckSize(const XmlElement& rule, const SceneObject& actor) const {
  const auto distanceTo = [&](Vec3 stop) { return Distance(eye, stop); };
  // If the farthest stop is within reach, so are the others; one complaint at most is made for an
  // actor.
  const Vec3 farthest = std::ranges::max(StopsOf(actor), {}, distanceTo);
  if (distanceTo(farthest) <= Reach()) return;
  // Rounded apart, so that the two numbers never look equal: 103.2 m against 102.9 m reads as 104
  // and 102.
  rule.Report("{0} is too small at {1}, {2} m away: {3} reaches {4} m", actor.name, ToText(farthest),
              std::ceil(distanceTo(farthest)), name, std::floor(Reach()));
}
