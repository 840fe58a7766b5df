/*
 * Supplies small float vectors and the geometry on them: arithmetic, products, lengths, directions
 * and text conversion. The vectors are plain values, and the operators build on one another, so a
 * compound assignment goes through its binary operator. One tolerance, kTinyLength, serves both
 * Normalize and the comparison of Vec2 and Vec3, so that two points which count as equal have no
 * direction between them.
 */
#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/base/Scalar.h"

// Vectors closer than this are equal, and shorter ones have no direction.
constexpr float kTinyLength = 1e-5f;

struct Vec2 {
  float x = 0, y = 0;

  constexpr Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
  constexpr Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
  // Scales each axis on its own; the scalar product is Dot.
  constexpr Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
  constexpr Vec2 operator/(Vec2 o) const { return {x / o.x, y / o.y}; }
  constexpr Vec2 operator*(float s) const { return {x * s, y * s}; }
  constexpr Vec2 operator/(float s) const { return {x / s, y / s}; }
  constexpr Vec2 operator-() const { return {-x, -y}; }
  constexpr Vec2& operator+=(Vec2 o) { return *this = *this + o; }
  constexpr Vec2& operator-=(Vec2 o) { return *this = *this - o; }
  constexpr Vec2& operator*=(float s) { return *this = *this * s; }
  constexpr float& operator[](int axis) { return axis == 0 ? x : y; }
  constexpr float operator[](int axis) const { return axis == 0 ? x : y; }
};

// The world is left-handed, in metres: x right, y up, z forward.
struct Vec3 {
  float x = 0, y = 0, z = 0;

  static const Vec3 Zero, One, Right, Up, Forward;

  constexpr Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
  constexpr Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
  constexpr Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
  constexpr Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
  constexpr Vec3 operator/(float s) const { return {x / s, y / s, z / s}; }
  constexpr Vec3 operator-() const { return {-x, -y, -z}; }
  constexpr Vec3& operator+=(Vec3 o) { return *this = *this + o; }
  constexpr Vec3& operator-=(Vec3 o) { return *this = *this - o; }
  constexpr Vec3& operator*=(float s) { return *this = *this * s; }
  // 0 is x, 1 is y and any other axis is z; nothing is rejected.
  constexpr float& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }
  constexpr float operator[](int axis) const { return axis == 0 ? x : axis == 1 ? y : z; }
};

// Defined outside the struct because Vec3 is still incomplete inside it; inline lets many source
// files include the definition.
inline constexpr Vec3 Vec3::Zero{0, 0, 0}, Vec3::One{1, 1, 1};
inline constexpr Vec3 Vec3::Right{1, 0, 0}, Vec3::Up{0, 1, 0}, Vec3::Forward{0, 0, 1};

struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;

  // Drops w without dividing by it.
  constexpr Vec3 Xyz() const { return {x, y, z}; }
  constexpr Vec4 operator+(Vec4 o) const { return {x + o.x, y + o.y, z + o.z, w + o.w}; }
  constexpr Vec4 operator-(Vec4 o) const { return {x - o.x, y - o.y, z - o.z, w - o.w}; }
  constexpr Vec4 operator*(float s) const { return {x * s, y * s, z * s, w * s}; }
  // Exact, unlike the comparisons of Vec2 and Vec3, which allow a tolerance.
  bool operator==(const Vec4&) const = default;
};

constexpr Vec2 operator*(float s, Vec2 v) { return v * s; }
constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float LengthSquared(Vec2 v) { return Dot(v, v); }
// Compares squares to spare the root: points 0.000005 apart are equal, 0.00002 apart they are not.
// With a tolerance, a equal to b and b equal to c does not make a equal to c.
constexpr bool operator==(Vec2 a, Vec2 b) { return LengthSquared(a - b) < kTinyLength * kTinyLength; }
constexpr Vec2 Min(Vec2 a, Vec2 b) { return {std::min(a.x, b.x), std::min(a.y, b.y)}; }
constexpr Vec2 Max(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }
inline float Length(Vec2 v) { return std::sqrt(LengthSquared(v)); }
inline float Distance(Vec2 a, Vec2 b) { return Length(a - b); }
// Zero stays zero.
inline Vec2 Normalize(Vec2 v) { return Length(v) > kTinyLength ? v / Length(v) : Vec2(); }

constexpr Vec3 operator*(float s, Vec3 v) { return v * s; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Right cross Up gives Forward: its z is 1 * 1 - 0 * 0 = 1. Swapping the arguments flips the sign.
constexpr Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
constexpr float LengthSquared(Vec3 v) { return Dot(v, v); }
constexpr bool operator==(Vec3 a, Vec3 b) { return LengthSquared(a - b) < kTinyLength * kTinyLength; }
constexpr Vec3 Min(Vec3 a, Vec3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
constexpr Vec3 Max(Vec3 a, Vec3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }
// The larger of v and -v on each axis is the magnitude: (-2, 3, 0) gives (2, 3, 0).
constexpr Vec3 Abs(Vec3 v) { return Max(v, -v); }
// Without its height.
constexpr Vec3 Flat(Vec3 v) { return {v.x, 0, v.z}; }
inline float Length(Vec3 v) { return std::sqrt(LengthSquared(v)); }
inline float Distance(Vec3 a, Vec3 b) { return Length(a - b); }
inline Vec3 Normalize(Vec3 v) { return Length(v) > kTinyLength ? v / Length(v) : Vec3(); }
// In degrees, 0 to 180; 0 when either is zero.
inline float Angle(Vec3 a, Vec3 b) { return Degrees(std::atan2(Length(Cross(a, b)), Dot(a, b) + 0.0f)); }
inline Vec3 MoveTowards(Vec3 from, Vec3 to, float most) {
  // Lands exactly on the target once it is within reach: from 0 to 10 by 3 at a time it passes 3,
  // 6 and 9, then stops at 10. The equality test covers points so close that Normalize gives zero,
  // from which a step would never arrive.
  return Distance(from, to) <= most || from == to ? to : from + Normalize(to - from) * most;
}

// "x y z": numbers separated by blanks. One number stands for all coordinates of a Vec2 or Vec3.
bool FromText(std::string_view text, Vec2& value);
bool FromText(std::string_view text, Vec3& value);
bool FromText(std::string_view text, Vec4& value);
std::string ToText(Vec2 value);
std::string ToText(Vec3 value);
std::string ToText(Vec4 value);
