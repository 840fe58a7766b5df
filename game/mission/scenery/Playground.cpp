/*
 * Collects the spots that a mission needs and tells whether a piece of city life would disturb
 * them. The constructor gathers the actors, their routes, the placed things and the `KeepClear`
 * zones; `IsDisturbedBy` then compares each place of a thing with each spot, by distance and by
 * the line of fire from the player's position.
 */
#include "game/mission/scenery/Playground.h"

#include <algorithm>

#include "engine/physics/Spline.h"
#include "game/combat/MissionCtrl.h"
#include "game/mission/scenery/GivesWay.h"
#include "game/mission/scenery/KeepClear.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/ActorRoutes.h"
#include "game/player/PlayerController.h"

namespace {

constexpr float kSpotSpacing = 2;
constexpr Vec3 kMiddleOfBody{0, 0.8f, 0};

std::vector<Vec3> PlacesOf(const SceneObject& thing) {
  const Spline* const path = thing.Find<Spline>();
  if (!path) return {thing.Position()};
  std::vector<Vec3> places;
  // A path of 10 m gives steps of 0.2. One shorter than the spacing, even of no length, gives a
  // step of 1, so that both its ends are tested.
  const float step = kSpotSpacing / std::max(path->PathLength(), kSpotSpacing);
  for (float parameter = 0; parameter <= 1; parameter += step) places.push_back(path->PositionAt(parameter));
  return places;
}

bool LiesBetween(Vec3 place, float radius, Vec3 eye, Vec3 aim) {
  const Vec3 line = aim - eye;
  // With the aim 10 m away, a place 4 m along and 1 m aside has a share of 0.4 and touches the
  // line if the radius is 1.4.
  const float share = Dot(place - eye, line) / LengthSquared(line);
  return share > 0 && share < 1 && Distance(place, eye + line * share) < radius;
}

}  // namespace

Playground::Playground(const MissionCtrl& mission) {
  const SceneObject& level = mission.Object();
  if (const PlayerController* const player = mission.PlayerCtrl()) eye = player->Object().Position();

  // Inactive ones are included, so those who only appear later have their room too.
  for (const NpcController* const npc : level.FindAllBelow<NpcController>(Inactive::Include)) {
    AddWaysOf(npc->Object(), mission.CheckKillTarget(npc));
  }
  // Vehicles, props and plain models.
  for (const char* const name : {"Npc-Container", "Prop-Container"}) {
    const SceneObject* const container = level.Child(name);
    if (!container) continue;
    for (const SceneObject& thing : container->Children()) {
      const bool isPlaced = thing.Position() != Vec3::Zero;  // or it only groups others
      if (isPlaced && !thing.Find<NpcController>()) AddWaysOf(thing, false);
    }
  }
  for (const KeepClear* const zone : level.FindAllBelow<KeepClear>(Inactive::Include)) {
    spots.push_back({zone->Object().Position(), zone->radius});
  }
}

void Playground::AddWaysOf(const SceneObject& actor, bool isTarget) {
  const auto addWay = [&](Vec3 from, Vec3 to) {
    // A way of 5 m adds spots at 2, 4 and 5 m; the start isn't added again.
    while (from != to) {
      from = MoveTowards(from, to, kSpotSpacing);
      spots.push_back({from, 0, isTarget});
    }
  };
  spots.push_back({actor.Position(), 0, isTarget});
  for (MoveAction route : RoutesOf(actor)) {
    route.GatherWaypoints(actor.Position());
    if (route.waypoints.empty()) continue;
    // A loop begins at its last waypoint, so that the leg which closes it is covered as well.
    Vec3 from = (route.mode == RouteMode::Loop ? route.waypoints.back() : route.waypoints.front()).Position();
    addWay(actor.Position(), route.waypoints[route.NearestIndex(actor.Position())].Position());
    for (const Waypoint& waypoint : route.waypoints) {
      addWay(std::exchange(from, waypoint.Position()), waypoint.Position());
    }
  }
}

bool Playground::IsDisturbedBy(const GivesWay& thing) const {
  const auto disturbs = [&](Vec3 place) {
    return std::ranges::any_of(spots, [&](const Spot& spot) {
      // The larger distance holds: a zone of radius 3 keeps a thing with a room of 2 at 3 m, while
      // an actor's spots have no radius and leave it at 2.
      const float room = std::max(spot.radius, spot.ofTarget ? thing.roomForTargets : thing.room);
      return Distance(place, spot.position) < room ||
             LiesBetween(place + kMiddleOfBody, thing.radius, eye, spot.position + kMiddleOfBody);
    });
  };
  return std::ranges::any_of(PlacesOf(thing.Object()), disturbs);
}
