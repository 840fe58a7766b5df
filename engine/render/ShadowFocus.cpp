#include "engine/render/ShadowFocus.h"

#include <algorithm>
#include <array>

#include "engine/render/Frustum.h"
#include "engine/render/Scenery.h"

namespace {

constexpr float kSmallestRadius = 4;
constexpr float kLargestRadius = 110;
constexpr float kFarthestLook = 400;
// A slanted street runs deeper than the picture is wide; the focus follows it up to this many half widths.
constexpr float kLongestStretch = 2.5f;

// A thing that fills this share of the picture's height from nearby is what the picture is about.
constexpr float kSubjectShare = 0.25f;
constexpr float kFarthestSubject = 15;
constexpr float kRadiusAroundSubject = 14;
constexpr float kRadiusWithoutScenery = 45;

constexpr float kSpareRoom = 1.15f;
constexpr float kSizesPerDoubling = 3;
constexpr float kMostOversize = 1.9f;
// How far towards the sun things still throw their shadow into the focus.
constexpr float kCasterReach = 350;

ShadowFocus AroundThings(const ViewPoint& view, std::span<const Bounds> things) {
  Bounds all;
  for (const Bounds& thing : things) all.Include(thing);
  // Twice their size, for the ground that their shadows fall on.
  if (!all.IsEmpty() && RadiusOf(all) * 2 < kRadiusWithoutScenery) {
    return {all.Center(), std::max(RadiusOf(all) * 2, kSmallestRadius)};
  }
  return {view.position + view.forward * (kRadiusWithoutScenery * 0.8f), kRadiusWithoutScenery};
}

}  // namespace

ShadowFocus ShadowFocus::On(const Scenery& scenery, const ViewPoint& view) {
  std::array<Vec3, 9> points;
  std::size_t count = 0;
  for (const float x : {0.1f, 0.5f, 0.9f}) {
    for (const float y : {0.1f, 0.5f, 0.9f}) {
      const Ray ray = view.RayThrough({x, y});
      const float distance = scenery.Trace(ray, kFarthestLook);
      if (distance < kFarthestLook) points[count++] = ray.PointAt(distance);
    }
  }
  if (count == 0) return {view.position + view.forward * kLargestRadius, kLargestRadius};

  // The mean depth of the middle half: neither a railing before the scope nor a gap between houses draws the focus
  // away, and it hardly moves as a tree comes under one of the rays.
  const auto seen = std::span(points).first(count);
  std::ranges::sort(seen, {}, [&](Vec3 point) { return view.DepthOf(point); });
  const auto middle = seen.subspan(count / 4, count - count / 4 * 2);
  float depth = 0;
  for (const Vec3 point : middle) depth += view.DepthOf(point) / static_cast<float>(middle.size());
  ShadowFocus focus{view.position + view.forward * depth, Length(view.HalfSizeAt(depth))};
  const float longest = focus.radius * kLongestStretch;
  for (const Vec3 point : seen) focus.radius = Clamp(Distance(point, focus.center), focus.radius, longest);
  focus.radius = Clamp(focus.radius, kSmallestRadius, kLargestRadius);
  return focus;
}

ShadowFocus ShadowFocus::Wanted(const ViewPoint& view, const ShadowFocus* onScenery, std::span<const Bounds> things) {
  if (!onScenery) return AroundThings(view, things);
  const ShadowFocus& seen = *onScenery;
  for (const Bounds& thing : things) {
    const float depth = view.DepthOf(thing.Center());
    const bool isSubject = depth < kFarthestSubject && RadiusOf(thing) > view.HalfSizeAt(depth).y * kSubjectShare;
    if (isSubject && RadiusOf(thing) < kRadiusAroundSubject && seen.radius > kRadiusAroundSubject) {
      return {view.position + view.forward * (kRadiusAroundSubject * 0.75f), kRadiusAroundSubject};
    }
  }
  return seen;
}

ShadowFocus ShadowFocus::Following(const ShadowFocus& wanted) const {
  const bool holdsIt = Distance(center, wanted.center) + wanted.radius <= radius;
  if (holdsIt && radius <= wanted.radius * kMostOversize) return *this;
  const float size = std::ceil(std::log2(wanted.radius * kSpareRoom) * kSizesPerDoubling);
  return {wanted.center, std::exp2(size / kSizesPerDoubling)};
}

bool ShadowFocus::WillDoFor(const ShadowFocus& wanted) const {
  return Distance(center, wanted.center) + wanted.radius / 2 <= radius;
}

ViewPoint ShadowFocus::SunView(Vec3 toSun, int texels) const {
  const Quat turn = Quat::LookRotation(-toSun);
  ViewPoint view;
  view.right = turn * Vec3::Right;
  view.up = turn * Vec3::Up;
  view.forward = turn * Vec3::Forward;
  view.orthographic = true;
  view.halfHeight = radius;
  view.width = view.height = texels;
  view.nearPlane = -std::max(radius, kCasterReach);
  view.farPlane = radius * 2;

  const float texel = radius * 2 / static_cast<float>(texels);
  const auto snapped = [&](Vec3 axis) { return axis * (std::round(Dot(center, axis) / texel) * texel); };
  view.position = snapped(view.right) + snapped(view.up) + view.forward * Dot(center, view.forward);
  return view;
}
