#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/render/TriangleRenderer.h"

class Scenery;

// Blades of grass on a district's lawns, wherever a picture shows the ground so large that one would
// miss them: about who lies there, or in a scope. Farther off, the shader "Meadow" draws them. Its object is a child of
// the scenery's.
class Turf : public TriangleRenderer {
 public:
  void OnCreate() override;
  Bounds WorldBounds() const override;
  void Build(const ViewPoint& view, TriangleList& triangles) override;

  DESCRIBE(Turf, (TriangleRenderer))

 private:
  struct Tuft {
    Vec3 root;
    Color paint;
    Vec3 lamps;
    float rank = 0;  // from 0 to 1: the lower, the smaller a picture shows it
  };
  struct Cell {  // of a metre
    std::vector<Tuft> tufts;
    float level = kInfinity;
  };

  static Cell Grow(const Scenery& scenery, std::pair<int, int> place, float level);

  std::map<std::pair<int, int>, Cell> cells;
};
