#pragma once

#include <optional>

#include "engine/base/Math.h"

// The district's seas, rivers and pools.
namespace Water {

constexpr float kWaves = 0.15f;  // metres, by which the highest rise over its level

// The point itself, or if that is under water the one above it on the highest waves.
Vec3 SurfaceOver(Vec3 point);
bool Covers(Vec3 point);

// The surface there, if the ground that one meets at that point belongs to a pool, or to a sea that a level has made
// solid. A pool's solid ground lies a little below its water.
std::optional<Vec3> SurfaceOn(Vec3 ground);
inline bool IsSurface(Vec3 ground) { return SurfaceOn(ground).has_value(); }

}  // namespace Water
