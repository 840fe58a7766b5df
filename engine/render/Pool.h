#pragma once

#include <vector>

#include "engine/base/Shapes.h"

class Mesh;

// Still water, in which people are seen below the surface.
struct Pool {
  Bounds bounds;
  std::vector<Vec3> corners;  // three for each triangle of the surface

  // Whether the place is on the water, and not on the pavement beside a round basin.
  bool Covers(Vec3 place) const;
};

// Joins what lies side by side.
std::vector<Pool> PoolsOf(const Mesh& water);
