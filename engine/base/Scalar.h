#pragma once

#include <cmath>
#include <limits>
#include <numbers>
#include <type_traits>

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kInfinity = std::numeric_limits<float>::infinity();

constexpr float Radians(float degrees) { return degrees * (kPi / 180); }
constexpr float Degrees(float radians) { return radians * (180 / kPi); }

// Not-a-number gives the lower bound.
template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
  return !(value >= low) ? low : value > high ? high : value;
}
constexpr float Clamp01(float value) { return Clamp(value, 0, 1); }
// 1 for zero.
constexpr float Sign(float value) { return value < 0 ? -1.0f : 1.0f; }

// These serve numbers, vectors and colours alike. Lerp holds its factor in 0 to 1.
template <class T>
requires(!std::is_arithmetic_v<T>) constexpr T LerpUnclamped(const T& from, const T& to, float t) {
  return from + (to - from) * t;
}
constexpr float LerpUnclamped(float from, float to, float t) { return from + (to - from) * t; }
template <class T>
requires(!std::is_arithmetic_v<T>) constexpr T Lerp(const T& from, const T& to, float t) {
  return LerpUnclamped(from, to, Clamp01(t));
}
constexpr float Lerp(float from, float to, float t) { return LerpUnclamped(from, to, Clamp01(t)); }
// Where `value` lies between the two, held in 0 to 1; 0 when they are equal.
constexpr float InverseLerp(float from, float to, float value) {
  return from == to ? 0 : Clamp01((value - from) / (to - from));
}
// Eases 0 to 1 in and out.
constexpr float SmoothStep(float t) {
  t = Clamp01(t);
  return t * t * (3 - 2 * t);
}
inline float MoveTowards(float from, float to, float most) {
  return std::abs(to - from) <= most ? to : from + Sign(to - from) * most;
}

// Into 0 to below `length`, also from below 0.
inline float Repeat(float value, float length) {
  const float rest = value - std::floor(value / length) * length;
  return rest >= 0 && rest < length ? rest : 0;
}
inline float PingPong(float value, float length) { return length - std::abs(Repeat(value, 2 * length) - length); }
// The shortest turn in degrees, above -180 and up to 180.
inline float DeltaAngle(float from, float to) {
  const float turn = Repeat(to - from, 360);
  return turn > 180 ? turn - 360 : turn;
}

// Truncates. Not-a-number gives 0; what doesn't fit gives the nearest int.
constexpr int ToInt(double value) {
  using Limits = std::numeric_limits<int>;
  return value != value ? 0 : static_cast<int>(Clamp<double>(value, Limits::min(), Limits::max()));
}
// Halves go to the even neighbour.
inline int RoundToInt(double value) { return ToInt(std::nearbyint(value)); }
inline int FloorToInt(double value) { return ToInt(std::floor(value)); }
inline int CeilToInt(double value) { return ToInt(std::ceil(value)); }
