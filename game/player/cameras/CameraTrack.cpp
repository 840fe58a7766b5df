#include "game/player/cameras/CameraTrack.h"

#include <algorithm>
#include <utility>

#include "game/player/cameras/Framing.h"

namespace {

constexpr Vec3 kSlipstream{0, 0.035f, -0.45f};
constexpr Vec3 kSlipstreamAtImpact{0, 0.035f, -1.1f};  // out of the way of a victim who doubles up
constexpr float kFallBackFrom = 0.8f;
constexpr int kFreedomsTried = 5;
constexpr float kRoomWorthAFace = 0.9f;  // of the room on the other side
constexpr float kFastestTuck = 0.09f;    // freedom given up or regained in one step

}  // namespace

CameraTrack::CameraTrack(const BulletRoute& route, Offsets offsets, Vec3 face)
    : route(route), offsets(std::move(offsets)) {
  // The later in the flight, the more the picture matters.
  const auto worth = [](const Freedoms& plan) {
    float sum = 0;
    for (int step = 0; step <= kSteps; ++step) sum += plan[step] * ProgressAt(step);
    return sum;
  };

  const float faceSide = Sign(this->offsets(1).x * Dot(face, route.Axes() * Vec3::Right));
  side = faceSide;
  const Freedoms facing = Plan();
  side = -faceSide;
  freedoms = Plan();
  if (worth(facing) >= worth(freedoms) * kRoomWorthAFace) {
    side = faceSide;
    freedoms = facing;
  }
}

Vec3 CameraTrack::At(float progress) const { return Place(progress, Freedom(progress)); }

float CameraTrack::Freedom(float progress) const {
  const float steps = Clamp01(progress) * kSteps;
  const int step = std::min(static_cast<int>(steps), kSteps - 1);
  return Lerp(freedoms[step], freedoms[step + 1], steps - static_cast<float>(step));
}

Vec3 CameraTrack::Place(float progress, float freedom) const {
  const Vec3 wish = offsets(progress) * Vec3{side, 1, 1};
  const Vec3 tucked = Lerp(kSlipstream, kSlipstreamAtImpact, InverseLerp(kFallBackFrom, 1, progress));
  return route.At(progress) + route.Axes() * Lerp(tucked, wish, freedom);
}

bool CameraTrack::IsClear(int step, float freedom) const {
  const Vec3 place = Place(ProgressAt(step), freedom);
  const Vec3 before = Place(ProgressAt(std::max(step - 1, 0)), freedom);
  const Vec3 after = Place(ProgressAt(std::min(step + 1, kSteps)), freedom);
  using Framing::IsFree;
  return IsFree(route.At(ProgressAt(step)), place) && IsFree(before, place) && IsFree(place, after) &&
         Framing::HasRoom(place);
}

CameraTrack::Freedoms CameraTrack::Plan() const {
  Freedoms plan;
  for (int step = 0; step <= kSteps; ++step) {
    int level = kFreedomsTried;
    while (level > 0 && !IsClear(step, static_cast<float>(level) / kFreedomsTried)) --level;
    plan[step] = static_cast<float>(level) / kFreedomsTried;
  }
  for (int step = 1; step <= kSteps; ++step) plan[step] = std::min(plan[step], plan[step - 1] + kFastestTuck);
  for (int step = kSteps - 1; step >= 0; --step) plan[step] = std::min(plan[step], plan[step + 1] + kFastestTuck);
  return plan;
}
