#pragma once

#include "engine/base/Vector.h"

// A turn; the default is none. All angles are degrees. Euler angles are (pitch, yaw, roll) about (x, y, z): positive
// yaw turns right, positive pitch looks down, and a thing is first yawed, then pitched, then rolled about its own axes.
struct Quat {
  float x = 0, y = 0, z = 0, w = 1;

  static Quat Euler(Vec3 angles);
  static Quat Euler(float pitch, float yaw, float roll) { return Euler({pitch, yaw, roll}); }
  static Quat AngleAxis(float degrees, Vec3 axis);
  // Turns z towards `forward`. No turn when that is zero.
  static Quat LookRotation(Vec3 forward, Vec3 up = Vec3::Up);
  // The shortest turn from one direction to the other.
  static Quat FromTo(Vec3 from, Vec3 to);

  // Each in 0 to below 360.
  Vec3 EulerAngles() const;

  // First `o`, then this one.
  constexpr Quat operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
            w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
  }
  constexpr Vec3 operator*(Vec3 v) const {
    const Vec3 axis{x, y, z};
    const Vec3 twice = Cross(axis, v) * 2;
    return v + twice * w + Cross(axis, twice);
  }
  bool operator==(const Quat&) const = default;
};

constexpr float Dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
constexpr Quat Inverse(Quat q) { return {-q.x, -q.y, -q.z, q.w}; }
inline Quat Normalize(Quat q) {
  const float length = std::sqrt(Dot(q, q));
  return length > kTinyLength ? Quat{q.x / length, q.y / length, q.z / length, q.w / length} : Quat();
}

// Both go the short way and hold their factor in 0 to 1. Lerp is the cheaper, normalised linear blend.
inline Quat Lerp(Quat from, Quat to, float t) {
  const float a = 1 - Clamp01(t);
  const float b = Clamp01(t) * Sign(Dot(from, to));
  return Normalize(Quat{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b});
}
Quat Slerp(Quat from, Quat to, float t);
float Angle(Quat a, Quat b);
Quat RotateTowards(Quat from, Quat to, float mostDegrees);

// As Euler angles.
bool FromText(std::string_view text, Quat& value);
std::string ToText(Quat value);
