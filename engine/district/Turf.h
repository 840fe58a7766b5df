#pragma once

#include <map>
#include <utility>
#include <vector>

#include "engine/render/TriangleRenderer.h"

class Scenery;

// Blades of grass and small flowers on a district's lawns, wherever a picture shows the ground so large that one would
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
  };
  struct Cell {  // of a metre
    std::vector<Tuft> tufts;
    float level = kInfinity;
  };

  static Cell Grow(const Scenery& scenery, std::pair<int, int> place, float level);

  std::map<std::pair<int, int>, Cell> cells;
};
