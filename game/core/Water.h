#pragma once

#include "engine/base/Math.h"

// The district's seas, rivers and pools.
namespace Water {

constexpr float kWaves = 0.15f;  // metres, by which the highest rise over its level

// The point itself, or if that is under water the one above it on the highest waves.
Vec3 SurfaceOver(Vec3 point);
bool Covers(Vec3 point);

// Whether the ground that one meets at that point is the surface of a pool, or of a sea that a level has made solid.
bool IsSurface(Vec3 ground);

}  // namespace Water
