/*
 * Builds turns from angles, axes and directions, and reads angles back from them. Euler and FromTo
 * rest on AngleAxis; glm does the conversion from a matrix and the spherical blend.
 */
#include "engine/base/Quat.h"

#include <glm/gtc/quaternion.hpp>

namespace {

glm::vec3 ToGlm(Vec3 v) { return {v.x, v.y, v.z}; }
glm::quat ToGlm(Quat q) { return {q.w, q.x, q.y, q.z}; }
Quat FromGlm(glm::quat q) { return {q.x, q.y, q.z, q.w}; }

// Rounding must not turn an angle of 0 into 359.99999.
float ToFullCircle(float radians) {
  constexpr float kNoiseDegrees = 1e-4f;
  return std::abs(Degrees(radians)) < kNoiseDegrees ? 0 : Repeat(Degrees(radians), 360);
}

}  // namespace

Quat Quat::Euler(Vec3 angles) {
  // The rightmost factor acts first: roll, pitch, yaw about fixed axes equals yaw, pitch, roll
  // about the thing's own.
  return AngleAxis(angles.y, Vec3::Up) * AngleAxis(angles.x, Vec3::Right) * AngleAxis(angles.z, Vec3::Forward);
}

Quat Quat::AngleAxis(float degrees, Vec3 axis) {
  if (axis == Vec3::Zero) return {};
  const float half = Radians(degrees) / 2;
  const Vec3 part = Normalize(axis) * std::sin(half);
  return {part.x, part.y, part.z, std::cos(half)};
}

Quat Quat::LookRotation(Vec3 forward, Vec3 up) {
  forward = Normalize(forward);
  const Vec3 right = Normalize(Cross(up, forward));
  // `up` and `forward` are parallel, or one of them is zero, so no sideways axis can be had from
  // them.
  if (right == Vec3::Zero) return FromTo(Vec3::Forward, forward);
  return FromGlm(glm::quat_cast(glm::mat3(ToGlm(right), ToGlm(Cross(forward, right)), ToGlm(forward))));
}

Quat Quat::FromTo(Vec3 from, Vec3 to) {
  from = Normalize(from);
  to = Normalize(to);
  Vec3 axis = Cross(from, to);
  // Opposite directions have no cross product to turn about, so any perpendicular axis will do.
  // Right serves unless `from` lies close to it.
  if (axis == Vec3::Zero && Dot(from, to) < 0) axis = Cross(from, std::abs(from.x) < 0.9f ? Vec3::Right : Vec3::Up);
  return AngleAxis(Angle(from, to), axis);
}

// Reads the angles from where the turned axes point. Pitch stays within 90 degrees of level, so
// other angles may come back than went in: (100, 0, 0) returns as (80, 180, 180), the same turn.
Vec3 Quat::EulerAngles() const {
  const Vec3 right = *this * Vec3::Right;
  const Vec3 forward = *this * Vec3::Forward;
  const float level = Length(Flat(forward));
  const float pitch = ToFullCircle(std::atan2(-forward.y, level));
  // Straight up or down, yaw and roll are one and the same turn: it counts as yaw.
  constexpr float kVertical = 1e-4f;
  if (level < kVertical) return {pitch, ToFullCircle(std::atan2(-right.z, right.x)), 0};
  return {pitch, ToFullCircle(std::atan2(forward.x, forward.z)),
          ToFullCircle(std::atan2(right.y, (*this * Vec3::Up).y))};
}

Quat Slerp(Quat from, Quat to, float t) { return Normalize(FromGlm(glm::slerp(ToGlm(from), ToGlm(to), Clamp01(t)))); }

float Angle(Quat a, Quat b) {
  const Quat turn = Inverse(a) * b;
  // A quaternion and its negative are the same turn; dropping the sign of w gives the shorter way,
  // 0 to 180 degrees.
  return Degrees(2 * std::atan2(Length(Vec3{turn.x, turn.y, turn.z}), std::abs(turn.w)));
}

Quat RotateTowards(Quat from, Quat to, float mostDegrees) {
  const float angle = Angle(from, to);
  // With 90 degrees to go and 30 allowed, this blends by a third.
  return angle <= mostDegrees ? to : Slerp(from, to, mostDegrees / angle);
}

// Leaves `value` untouched when the text can't be read.
bool FromText(std::string_view text, Quat& value) {
  Vec3 angles;
  if (!FromText(text, angles)) return false;
  value = Quat::Euler(angles);
  return true;
}

std::string ToText(Quat value) { return ToText(value.EulerAngles()); }
