#pragma once

#include "engine/base/Math.h"

namespace ui {

// Takes points of one flat space into another: moves, scales, turns. y points down, so turns are clockwise.
struct Transform {
  Vec2 xAxis{1, 0};
  Vec2 yAxis{0, 1};
  Vec2 origin{0, 0};

  static Transform Moved(Vec2 offset) { return {{1, 0}, {0, 1}, offset}; }
  static Transform Scaled(Vec2 scale) { return {{scale.x, 0}, {0, scale.y}, {0, 0}}; }
  // Scales and turns about `pivot`, a point of the inner space, then moves by `offset`.
  static Transform Placed(Vec2 offset, Vec2 pivot, Vec2 scale, float degrees);
  // Lays one upright rectangle onto another.
  static Transform Between(const Rect& from, const Rect& to);

  Vec2 Apply(Vec2 point) const { return origin + xAxis * point.x + yAxis * point.y; }
  // The upright rectangle around the transformed one.
  Rect Apply(const Rect& rect) const;
  // Of a transform that flattens everything (scale 0): one that takes every point far out of sight.
  Transform Inverse() const;
  // First `inner`, then this.
  Transform operator*(const Transform& inner) const;
};

}  // namespace ui
