#pragma once

#include <span>

#include "engine/render/Atmosphere.h"
#include "engine/render/Mesh.h"

class Scenery;

// For the shader `LampPool`: a circle of light on the ground under each lamp, and its halo in fog. What the lamps'
// light was baked into has corners too far apart to show them.
Mesh LampPoolsOf(std::span<const Lamp> lamps, const Scenery& scenery);
