#pragma once

#include <array>

#include "engine/base/Quat.h"

// Columns one after the other, as the graphics card takes them. The default changes nothing.
struct Mat4 {
  std::array<Vec4, 4> columns{{{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}}};

  // Scales, then turns, then moves.
  static constexpr Mat4 Compose(Vec3 position, Quat rotation, Vec3 scale = Vec3::One) {
    const auto [x, y, z, w] = rotation;
    return {{Vec4{1 - 2 * (y * y + z * z), 2 * (x * y + z * w), 2 * (x * z - y * w), 0} * scale.x,
             Vec4{2 * (x * y - z * w), 1 - 2 * (x * x + z * z), 2 * (y * z + x * w), 0} * scale.y,
             Vec4{2 * (x * z + y * w), 2 * (y * z - x * w), 1 - 2 * (x * x + y * y), 0} * scale.z,
             Vec4{position.x, position.y, position.z, 1}}};
  }

  const float* Data() const { return &columns[0].x; }
  constexpr Vec3 Translation() const { return columns[3].Xyz(); }
  // These two leave out the division of a projection.
  constexpr Vec3 TransformPoint(Vec3 p) const { return (*this * Vec4{p.x, p.y, p.z, 1}).Xyz(); }
  constexpr Vec3 TransformVector(Vec3 v) const { return (*this * Vec4{v.x, v.y, v.z, 0}).Xyz(); }

  constexpr Vec4 operator*(Vec4 v) const {
    return columns[0] * v.x + columns[1] * v.y + columns[2] * v.z + columns[3] * v.w;
  }
  constexpr Mat4 operator*(const Mat4& o) const {
    return {{*this * o.columns[0], *this * o.columns[1], *this * o.columns[2], *this * o.columns[3]}};
  }
  bool operator==(const Mat4&) const = default;
};

// The default matrix for one that has no inverse.
Mat4 Inverse(const Mat4& matrix);
