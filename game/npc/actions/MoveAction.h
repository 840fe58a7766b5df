#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/npc/actions/ActionEntry.h"
#include "game/npc/actions/AnimElement.h"

NAMED_ENUM(RouteMode, Once, Loop, PingPong,
           Reset);  // at the last point the actor is put back on the first

// Positions in the world, written with commas between them: "4 0 12, 9 0 12".
struct PointList {
  std::vector<Vec3> points;
};

bool FromText(std::string_view text, PointList& list);
std::string ToText(const PointList& list);

struct Waypoint {
  Vec3 position{};            // in the world
  Ref<SceneObject> point{};   // or wherever this is
  std::string moveAnimId{};   // on the way here; empty: the entry's
  float speedMul = 0;         // likewise; 0: the entry's
  EventCues onArrive{};       // their target is always the actor
  AnimElement animElement{};  // played here before the actor goes on

  bool waited = false;  // until the route heads for it anew

  Vec3 Position() const { return point ? point->Position() : position; }

  DESCRIBE(Waypoint, (), position, point, moveAnimId, speedMul, onArrive, animElement)
};

// An entry that leads along waypoints. They are, in this order: `points`, those of `route`, and `waypoints`.
struct MoveAction : ActionEntry {
  PointList points;
  std::string route;  // of the district's; in a loop it is joined at its nearest point
  std::vector<Waypoint> waypoints;
  RouteMode mode = RouteMode::Once;
  std::string moveAnimId;  // empty: the actor's own
  float speedMul = 1;
  bool keepHorizontal = true;  // the actor goes where it faces, in curves; false: straight to the point, up or down
  bool reverseMove = false;    // backwards

  int nextNodeIndex = 0;
  bool moveForward = true;
  Waypoint* waitingPoint = nullptr;  // while the actor plays its animations
  AnimPlayback playback;

  // Turns `points` and `route` into waypoints, for an actor who stands at `from`. A second call does nothing.
  void GatherWaypoints(Vec3 from);
  int LastIndex() const { return static_cast<int>(waypoints.size()) - 1; }
  // The first of the nearest; 0 without any.
  int NearestIndex(Vec3 to) const;
  // Chooses the waypoint that follows the one reached, and turns round at the ends of a ping-pong route.
  void HeadOnFrom(int reached);

  DESCRIBE(MoveAction, (ActionEntry), points, route, waypoints, mode, moveAnimId, speedMul, keepHorizontal, reverseMove)
};
