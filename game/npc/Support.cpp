#include "game/npc/Support.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/district/District.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

constexpr float kFarthest = 2;
constexpr float kHalfShoulders = 0.25f;
constexpr float kEvenness = 0.08f;

// Many colliders only keep people from a rail or an edge.
bool IsSeen(const RayHit& hit, const Ray& ray) {
  constexpr float kTolerance = 0.15f;
  if (hit.object->FindAbove<MeshRenderer>() || hit.object->FindBelow<MeshRenderer>()) return true;
  const float farthest = hit.distance + kTolerance;
  return District::SightAlong(ray, farthest) < farthest;
}

// Whether its front goes on to both sides of that point.
bool IsWide(Vec3 point, Vec3 away) {
  const Vec3 aside = Cross(Vec3::Up, away) * kHalfShoulders;
  return std::ranges::all_of(std::array{-aside, aside}, [&](Vec3 shift) {
    const Vec3 from = point + away * 0.5f + shift;
    const auto there = Physics().RayNearest({from, -away}, 1, kSolidToTheDead);
    return there && std::abs(there->distance - 0.5f) < kEvenness && IsSeen(*there, {from, -away});
  });
}

std::optional<Support> WallTowards(Vec3 place, Vec3 way) {
  constexpr float kBack[] = {0.35f, 0.8f};  // the heights at which it touches the wall
  const auto hit = Physics().RayNearest({place + Vec3::Up * kBack[0], way}, kFarthest, kSolidToTheDead);
  if (!hit || std::abs(hit->normal.y) > kEvenness) return std::nullopt;
  const Vec3 away = Normalize(Flat(hit->normal));
  const Vec3 foot{hit->point.x, place.y, hit->point.z};
  const bool isWall = std::ranges::all_of(kBack, [&](float height) { return IsWide(foot + Vec3::Up * height, away); });
  return isWall ? std::optional(Support{Held::ByWall, foot, away}) : std::nullopt;
}

// What he can hang over, as high as his hips. What it hides behind it, his pose must find out.
std::optional<Support> RailTowards(Vec3 place, Vec3 way) {
  constexpr float kHighest = 1.14f;
  constexpr float kLowest = 0.8f;
  constexpr float kStep = 0.04f;  // a handrail is hardly thicker
  constexpr float kInside = 0.03f;
  constexpr float kLegs[] = {0.35f, 0.7f};  // the heights at which they need room before it
  constexpr float kFarthestOut = 0.1f;
  for (float height = kHighest; height > kLowest; height -= kStep) {
    const auto hit = Physics().RayNearest({place + Vec3::Up * height, way}, kFarthest, kSolidToTheDead);
    if (!hit) continue;
    const Vec3 away = Normalize(Flat(hit->normal));
    const Vec3 above = hit->point - away * kInside + Vec3::Up * (2 * kStep);
    const auto top = Physics().RayNearest({above, -Vec3::Up}, 3 * kStep, kSolidToTheDead);
    if (height == kHighest || !top || !IsWide(hit->point, away)) return std::nullopt;
    // Over a desk or a planter they would hang in the air.
    const bool isInTheWay = std::ranges::any_of(kLegs, [&](float low) {
      const auto part = Physics().RayNearest({place + Vec3::Up * low, way}, kFarthest, kSolidToTheDead);
      return part && part->distance < hit->distance - kFarthestOut;
    });
    if (isInTheWay) return std::nullopt;
    return Support{Held::ByRail, {hit->point.x, place.y, hit->point.z}, away, top->point.y - place.y};
  }
  return std::nullopt;
}

}  // namespace

// Meadows and paths are drawn a little higher than they are hit, and would swallow an arm.
std::optional<float> DrawnGroundBelow(Vec3 point, float reach) {
  constexpr float kDrawnHigher = 0.15f;
  const auto ground = Physics().RayNearest({point, -Vec3::Up}, reach, kGroundOfTheDead);
  if (!ground) return std::nullopt;
  const Vec3 above = ground->point + Vec3::Up * kDrawnHigher;
  return above.y - District::SightAlong({above, -Vec3::Up}, kDrawnHigher);
}

std::vector<Support> SupportsNear(Vec3 place) {
  constexpr int kDirections = 24;
  std::vector<Support> supports;
  for (int i = 0; i < kDirections; ++i) {
    const Vec3 way = Quat::Euler(0, 360.0f * static_cast<float>(i) / kDirections, 0) * Vec3::Forward;
    if (const auto wall = WallTowards(place, way)) supports.push_back(*wall);
    if (const auto rail = RailTowards(place, way)) supports.push_back(*rail);
  }
  return supports;
}
