#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/render/ViewPoint.h"

// Sorts out the triangles that would leave no trace in a picture of one sample a pixel: those beside it, those that
// face away, those that fall between the pixels' middles, and those behind large ones that it has let through before.
// The picture stays the same, unless specks go too. A graphics card does this faster by itself; a software renderer is
// several times slower.
class TriangleSieve {
 public:
  struct Surface {
    bool twoSided = false;
    bool opaque = true;
  };

  // For a view with perspective. What is nearer than `nearestDepth` is all let through, and hides nothing.
  // Triangles smaller than a `speck`, in pixels, are sorted out although they may be seen, and so is what lies below
  // `lowest`, in metres.
  void Begin(const ViewPoint& view, Vec2 pixels, float nearestDepth, float speck, float lowest = -kInfinity);
  // The square metres of a speck at that depth.
  float SpeckAt(float depth) const;
  // Adds the corners of the triangles that may be seen to `kept`. Near ones should come first.
  void Sift(std::span<const Vec3> positions, std::span<const std::uint32_t> indices, Surface surface,
            std::vector<std::uint32_t>& kept);
  // Whether nothing in the box can be seen, by what has been sifted so far.
  bool Hides(const Bounds& box) const;

 private:
  // x and y in pixels; z is the closeness, one over the depth, which runs evenly across a triangle on the screen.
  // It is negative for a point before the near plane.
  Vec3 Project(Vec3 point) const;
  bool HidesOnScreen(Vec3 low, Vec3 high) const;
  void Cover(Vec3 a, Vec3 b, Vec3 c);

  Vec3 eye;
  Vec3 toPixelX;
  Vec3 toPixelY;
  Vec3 forward;
  float nearPlane = 0;
  Vec2 size;
  float speckPixels = 0;
  float lowest = -kInfinity;
  float metresPerPixel = 0;  // at a depth of one

  // For each square of pixels: something at least this close covers all of it.
  std::vector<float> cells;
  int columns = 0;
  int rows = 0;

  std::vector<Vec3> projected;
};
