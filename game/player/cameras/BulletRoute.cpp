#include "game/player/cameras/BulletRoute.h"

#include <algorithm>

namespace {

constexpr Curve::Key kLaunch{0.15f, 0.5f};  // progress, and metres from the muzzle
constexpr Curve::Key kClosing{0.7f, 6};     // progress, and metres before the goal
constexpr Curve::Key kArrival{0.85f, 1.2f};
constexpr float kShortRange = 20;   // below it, these stretches shrink with the range
constexpr float kSwerveLength = 2;  // metres in which the bullet joins the free line, or leaves it

}  // namespace

BulletRoute::BulletRoute(const Points& points) : direction(Normalize(points.hit - points.eye)) {
  start = points.eye + direction * Dot(points.muzzle - points.eye, direction);
  length = std::max(Dot(points.goal - start, direction), kTinyLength);
  muzzleAside = points.muzzle - start;
  goalAside = points.goal - (start + direction * length);

  const float scale = std::min(length / kShortRange, 1.0f);
  metres = {{0, 0},
            {kLaunch.time, kLaunch.value * scale},
            {kClosing.time, length - kClosing.value * scale},
            {kArrival.time, length - kArrival.value * scale},
            {1, length}};
}

Vec3 BulletRoute::At(float progress) const {
  const float flown = metres.Evaluate(progress);
  const float swerve = std::min(kSwerveLength, length);
  const auto nearness = [swerve](float distance) { return 1 - SmoothStep(Clamp01(distance / swerve)); };
  return start + direction * flown + muzzleAside * nearness(flown) + goalAside * nearness(length - flown);
}
