/*
 * Answers where the water's surface is, from the district's "water" places and the pools of its
 * scenery. Places are judged by height alone; a pool must also cover the point. Without a district
 * nothing is under water.
 */
#include "game/core/Water.h"

#include <algorithm>
#include <cmath>

#include "engine/district/District.h"
#include "engine/district/Glazing.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"

namespace Water {

Vec3 SurfaceOver(Vec3 point) {
  if (!District::Instance) return point;
  for (const Place& water : District::Instance->GetPlaces().List("water")) {
    // Over a level of 2 m, a point at 2.1 rises to 2.15 and counts as covered; one at 2.15 or
    // higher stays as it is and doesn't.
    point.y = std::max(point.y, water.position.y + kWaves);
  }
  return point;
}

bool Covers(Vec3 point) { return SurfaceOver(point) != point; }

std::optional<Vec3> SurfaceOn(Vec3 ground) {
  constexpr float kAbout = 0.1f;
  constexpr float kAbovePool = 0.03f;  // a floor may be laid over it
  if (!District::Instance) return std::nullopt;
  const auto isAtSea = [ground](const Place& sea) { return std::abs(ground.y - sea.position.y) < kAbout; };
  if (std::ranges::any_of(District::Instance->GetPlaces().List("water"), isAtSea)) return ground;
  const Glazing* const town = District::Instance->Windows();
  if (!town) return std::nullopt;
  for (const Pool& pool : town->Object().Find<Scenery>()->Pools()) {
    const float surface = pool.bounds.max.y;
    // For a surface at 1 m, ground between 0.9 and 1.03 belongs to the pool. The wider margin
    // below takes in its solid ground; a floor laid higher above it stays dry.
    if (ground.y > surface - kAbout && ground.y < surface + kAbovePool && pool.Covers(ground)) {
      return Vec3{ground.x, surface, ground.z};
    }
  }
  return std::nullopt;
}

}  // namespace Water
