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
    point.y = std::max(point.y, water.position.y + kWaves);
  }
  return point;
}

bool Covers(Vec3 point) { return SurfaceOver(point) != point; }

bool IsSurface(Vec3 ground) {
  constexpr float kAbout = 0.1f;
  constexpr float kAboutPool = 0.03f;  // a floor may be laid over it
  if (!District::Instance) return false;
  const auto isAtSea = [ground](const Place& sea) { return std::abs(ground.y - sea.position.y) < kAbout; };
  if (std::ranges::any_of(District::Instance->GetPlaces().List("water"), isAtSea)) return true;
  const Glazing* const town = District::Instance->Windows();
  return town && std::ranges::any_of(town->Object().Find<Scenery>()->Pools(), [&](const Pool& pool) {
           return std::abs(ground.y - pool.bounds.max.y) < kAboutPool && pool.Covers(ground);
         });
}

}  // namespace Water
