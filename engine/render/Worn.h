#pragma once

#include "engine/base/Math.h"

// What people's clothes are made of. Each vertex tells it by its place in the picture of folds, as include/Person.glsl
// reads it.
namespace Worn {

constexpr float kWaist = 0.985f;        // metres above the ground, as all people are built
constexpr float kHalfAsWide = 0.25f;    // as hips, beside which hands hang
constexpr Vec2 kSmooth{0.03f, 0.006f};  // a place in the picture without folds

inline bool IsWithin(Vec2 strip, Vec2 uv) {
  const float place = uv.y >= 2 ? Repeat(uv.y, 1) : uv.y;
  return place > strip.x && place < strip.y;
}

inline bool IsSkin(Vec2 uv) { return static_cast<int>(uv.x) == 1; }
inline bool IsTrousers(Vec2 uv) { return !IsSkin(uv) && IsWithin({0.34f, 0.68f}, uv); }
inline bool IsSkirt(Vec2 uv) { return IsWithin({0.880f, 0.948f}, uv); }
inline bool IsTrunk(Vec2 uv) { return IsWithin({0.01f, 0.34f}, uv); }
inline bool IsPlain(Vec2 uv) { return Distance({Repeat(uv.x, 1), uv.y}, kSmooth) < 0.002f; }

}  // namespace Worn
