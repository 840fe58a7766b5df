#include "game/core/Water.h"

#include <algorithm>

#include "engine/district/District.h"

namespace Water {

Vec3 SurfaceOver(Vec3 point) {
  constexpr float kWaves = 0.15f;
  if (!District::Instance) return point;
  for (const Place& water : District::Instance->GetPlaces().List("water")) {
    point.y = std::max(point.y, water.position.y + kWaves);
  }
  return point;
}

bool Covers(Vec3 point) { return SurfaceOver(point) != point; }

}  // namespace Water
