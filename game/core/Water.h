#pragma once

#include "engine/base/Math.h"

// The district's seas, rivers and pools.
namespace Water {

// The point itself, or if that is under water the one above it on the surface.
Vec3 SurfaceOver(Vec3 point);
bool Covers(Vec3 point);

}  // namespace Water
