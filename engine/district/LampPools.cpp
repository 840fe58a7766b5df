#include "engine/district/LampPools.h"

#include <algorithm>

#include "engine/render/Scenery.h"

namespace {

// As the shader has it.
constexpr float kHaloRadius = 2.2f;

// A ray from here misses the lamp's post and its bowl.
constexpr Vec3 kBesideLamp{0.45f, -0.7f, 0.35f};
constexpr float kLowest = 1.7f;  // metres above the ground
constexpr float kHighest = 7;
constexpr float kOverGround = 0.06f;
constexpr float kLeastReach = 10;  // those of shops and stalls light no more than their own

// Around the circle.
void AddTriangle(Mesh& mesh, Vec3 middle, float radius, Vec4 color) {
  const auto first = static_cast<std::uint32_t>(mesh.positions.size());
  for (const Vec2 corner : {Vec2{-1.732f, -1}, Vec2{0, 2}, Vec2{1.732f, -1}}) {
    mesh.positions.push_back(middle + Vec3{corner.x, 0, corner.y} * radius);
    mesh.normals.push_back(Vec3::Up);
    mesh.colors.push_back(color);
    mesh.uvs.push_back(corner);
  }
  for (const std::uint32_t corner : {0, 1, 2}) mesh.indices.push_back(first + corner);
}

}  // namespace

Mesh LampPoolsOf(std::span<const Lamp> lamps, const Scenery& scenery) {
  Mesh pools;
  for (const Lamp& lamp : lamps) {
    if (lamp.reach < kLeastReach) continue;
    const float drop = scenery.Trace({lamp.position + kBesideLamp, Vec3::Up * -1}, kHighest);
    const float height = drop - kBesideLamp.y;
    if (drop >= kHighest || height < kLowest) continue;
    const Vec3 color = lamp.color / std::max({lamp.color.x, lamp.color.y, lamp.color.z, 0.01f});
    const Vec3 ground = lamp.position - Vec3::Up * (height - kOverGround);
    AddTriangle(pools, ground, 1.5f + 0.8f * height, {color.x, color.y, color.z, 1});
    AddTriangle(pools, lamp.position, kHaloRadius, {color.x, color.y, color.z, 0});
  }
  return pools;
}
