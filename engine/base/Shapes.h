/*
 * Plain geometric values: a flat rectangle, a ray, and a box that grows around what is put into
 * it. The rectangle leaves out its far edges, while the box includes all its faces.
 */
#pragma once

#include "engine/base/Vector.h"

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  static constexpr Rect Between(Vec2 min, Vec2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }

  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr Vec2 Center() const { return Min() + Size() / 2; }
  // Half open, so that rectangles side by side never share a point: with x 0 and width 10, 0 is
  // inside and 10 is not.
  constexpr bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
  bool operator==(const Rect&) const = default;
};

struct Ray {
  Vec3 origin;
  Vec3 direction = Vec3::Forward;  // of length 1

  constexpr Vec3 PointAt(float distance) const { return origin + direction * distance; }
};

// A box along the axes. The default is empty and grows from there.
struct Bounds {
  // Inverted infinities, so that the first point included becomes both corners, and including an
  // empty box changes nothing.
  Vec3 min = Vec3::One * kInfinity;
  Vec3 max = Vec3::One * -kInfinity;

  constexpr bool IsEmpty() const { return min.x > max.x; }
  constexpr Vec3 Center() const { return (min + max) / 2; }
  constexpr Vec3 Size() const { return max - min; }
  constexpr bool Contains(Vec3 p) const { return Min(Max(p, min), max) == p; }
  constexpr void Include(Vec3 point) { Include(Bounds{point, point}); }
  constexpr void Include(const Bounds& other) {
    min = Min(min, other.min);
    max = Max(max, other.max);
  }
};
