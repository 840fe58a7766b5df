#pragma once

#include "engine/base/Vector.h"

struct RayHit;

// What a shot leaves of a clear pane: a jagged hole, and about it cracks and loose pieces that shine. The next one
// nearby brings down the rest.
void BreakHole(const RayHit& pane, Vec3 way);
