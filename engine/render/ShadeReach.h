#pragma once

#include <span>
#include <vector>

#include "engine/render/Frustum.h"

class Panorama;

// Where in a picture the shadows of moving things may fall. A processor would else look for them at every pixel.
class ShadeReach {
 public:
  // In pixels, from the bottom left.
  struct Part {
    int left = 0;
    int bottom = 0;
    int width = 0;
    int height = 0;

    Part Within(const Part& other) const;
  };

  // The panorama has this view's tiles.
  void Begin(const ViewPoint& view, const Panorama& panorama);
  // Its shadow falls no farther than `length`.
  void Add(const Bounds& caster, Vec3 toSun, float length);
  // None of them overlaps another.
  std::span<const Part> Parts();

 private:
  void Mark(const Bounds& box);
  char& BlockAt(int column, int row) { return blocks[row * columns + column]; }

  ViewPoint view;
  Frustum frustum;
  const Panorama* panorama = nullptr;
  int columns = 0;
  int rows = 0;
  std::vector<char> blocks;  // whether a shadow may fall there
  std::vector<Part> parts;
};
