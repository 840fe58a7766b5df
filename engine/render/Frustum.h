#pragma once

#include <array>

#include "engine/render/ViewPoint.h"

// The space that a view point sees, for leaving out what lies beside or behind it.
class Frustum {
 public:
  Frustum() = default;  // sees everything
  // Without an end: who cares about the far plane compares depths.
  explicit Frustum(const ViewPoint& view);

  // May say yes for a box just outside a corner, never no for one that is seen.
  bool Touches(const Bounds& box) const;

 private:
  struct Plane {
    Vec3 inwards;
    float offset = 0;
  };

  std::array<Plane, 5> planes;
};

// The box around a box that is moved, turned and scaled.
Bounds Transformed(const Bounds& box, const Mat4& matrix);
Bounds BoundsOfBall(Vec3 center, float radius);
inline float RadiusOf(const Bounds& box) { return Length(box.Size()) / 2; }
// The depths at which a view point sees the nearest and the farthest corner of a box.
float NearestDepth(const ViewPoint& view, const Bounds& box);
float FarthestDepth(const ViewPoint& view, const Bounds& box);
// By how much a matrix stretches things at most.
float LargestScale(const Mat4& matrix);
