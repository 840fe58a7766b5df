/*
 * Reads and writes point lists, and turns an entry's points and named route into one list of
 * waypoints, from which the next goal is then chosen. GatherWaypoints has to run before the index
 * methods mean anything.
 */
#include "game/npc/actions/MoveAction.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/district/District.h"

namespace {

std::vector<Vec3> DistrictRoute(const std::string& name, bool asLoop, Vec3 from) {
  const Place* const route = District::Instance ? District::Instance->GetPlaces().Find("routes", name) : nullptr;
  if (!route) {
    Log::Error("The district has no route '{0}'", name);
    return {};
  }
  std::vector<Vec3> points = route->points;
  if (asLoop) {
    // A loop written as A B C A loses its closing A, or the actor would head for the same spot
    // twice. From near B it then becomes B C A.
    if (points.size() > 1 && points.front() == points.back()) points.pop_back();
    std::ranges::rotate(points,
                        std::ranges::min_element(points, {}, [&](Vec3 point) { return Distance(point, from); }));
  }
  return points;
}

}  // namespace

bool FromText(std::string_view text, PointList& list) {
  constexpr std::size_t kCoordinates = 3;
  // Read into a list of its own, so that a bad part such as "9 0" leaves the caller's unchanged.
  // Blank text gives an empty list.
  PointList read;
  if (!Trim(text).empty()) {
    for (const std::string_view part : SplitViews(text, ',')) {
      if (Words(part).size() != kCoordinates || !FromText(Trim(part), read.points.emplace_back())) return false;
    }
  }
  list = std::move(read);
  return true;
}

std::string ToText(const PointList& list) {
  std::vector<std::string> parts;
  for (const Vec3 point : list.points) parts.push_back(ToText(point));
  return Join(parts, ", ");
}

void MoveAction::GatherWaypoints(Vec3 from) {
  std::vector<Waypoint> plain;
  // The exchange empties the source, which is why a second call adds nothing.
  for (const Vec3 point : std::exchange(points.points, {})) plain.push_back({.position = point});
  if (!route.empty()) {
    for (const Vec3 point : DistrictRoute(std::exchange(route, {}), mode == RouteMode::Loop, from)) {
      plain.push_back({.position = point});
    }
  }
  waypoints.insert(waypoints.begin(), plain.begin(), plain.end());
}

int MoveAction::NearestIndex(Vec3 to) const {
  const auto distance = [&](const Waypoint& waypoint) { return Distance(waypoint.Position(), to); };
  return static_cast<int>(std::ranges::min_element(waypoints, {}, distance) - waypoints.begin());
}

// Needs at least one waypoint. Three points in ping-pong give 0, 1, 2, 1, 0; with a single one the
// index would be -1, and is held at 0.
void MoveAction::HeadOnFrom(int reached) {
  const bool atEnd = reached == LastIndex();
  if (mode == RouteMode::Once && atEnd) return;
  if (mode == RouteMode::PingPong) {
    if (atEnd || reached == 0) moveForward = !atEnd;
    nextNodeIndex = std::max(0, moveForward ? reached + 1 : reached - 1);
  } else {
    nextNodeIndex = atEnd ? 0 : reached + 1;
  }
  waypoints[nextNodeIndex].waited = false;
}
