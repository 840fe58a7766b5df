#pragma once

#include "engine/base/Vector.h"

struct RayHit;

// What a shot leaves of a clear pane: a jagged hole, and about it cracks and loose pieces that shine. Of a vehicle's
// window the next one nearby brings down the rest. `room` is how much of the mark fits on the pane, from 0 to 1.
void BreakHole(const RayHit& pane, Vec3 way, float room);
