#include "game/player/cameras/CameraTrack.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace {

constexpr Vec3 kSlipstream{0, 0.035f, -0.45f};
constexpr Vec3 kSlipstreamAtImpact{0, 0.035f, -1.1f};  // out of the way of a victim who doubles up
constexpr float kFallBackFrom = 0.8f;
constexpr int kFreedomsTried = 5;
constexpr float kSwings[] = {0, 32, 62};
constexpr int kEndingsTried = 4;
constexpr float kSwingFrom = 0.82f;     // progress
constexpr float kCostOfSwing = 0.002f;  // a degree: of calm
constexpr float kWorthOfNape = 0.4f;    // against a face
constexpr float kWorthOfHidden = 0.2f;
constexpr float kCostOfClutter = 1.5f;
constexpr float kClearAt[] = {0.9f, 1};
constexpr float kFastestTuck = 0.09f;  // freedom given up or regained in one step

}  // namespace

CameraTrack::CameraTrack(const BulletRoute& route, Offsets offsets, const Victim& victim)
    : route(route), offsets(std::move(offsets)) {
  struct Candidate {
    Ending ending;
    float worth = 0;
  };
  std::vector<Candidate> candidates;
  for (const float side : {1.0f, -1.0f}) {
    for (const float swing : kSwings) {
      ending = {side, swing};
      candidates.push_back({ending, WorthOfFace(victim) * (1 - kCostOfSwing * swing)});
    }
  }
  std::ranges::stable_sort(candidates, std::greater(), &Candidate::worth);

  // What stands in the way costs more to find out, and can only lower a worth.
  std::optional<Candidate> best;
  for (Candidate& candidate : std::span(candidates).first(kEndingsTried)) {
    if (best && candidate.worth <= best->worth) break;
    ending = candidate.ending;
    candidate.worth *= ShareOfClearView(victim);
    if (best && candidate.worth <= best->worth) continue;
    const Freedoms plan = Plan();
    candidate.worth *= ShareOfRoom(plan);
    if (best && candidate.worth <= best->worth) continue;
    best = candidate;
    freedoms = plan;
  }
  ending = best->ending;
}

float CameraTrack::WorthOfFace(const Victim& victim) const {
  const Vec3 toCamera = Place(1, 1) - victim.closeUp.front().center;
  const float facing = Dot(Normalize(Flat(victim.face)), Normalize(Flat(toCamera)));
  return Lerp(kWorthOfNape, 1, SmoothStep(InverseLerp(-0.5f, 0.6f, facing)));
}

float CameraTrack::ShareOfClearView(const Victim& victim) const {
  float clutter = 0;
  for (const float progress : kClearAt) {
    clutter = std::max(clutter, Framing::Clutter(Place(progress, 1), victim.closeUp.front().center));
  }
  const float seen = Framing::ShareSeen(Place(1, 1), victim.closeUp);
  return Lerp(kWorthOfHidden, 1, seen) * std::max(1 - kCostOfClutter * clutter, kWorthOfHidden);
}

// The later in the flight, the more the picture matters.
float CameraTrack::ShareOfRoom(const Freedoms& plan) {
  float sum = 0;
  float most = 0;
  for (int step = 0; step <= kSteps; ++step) {
    sum += plan[step] * ProgressAt(step);
    most += ProgressAt(step);
  }
  return sum / most;
}

Vec3 CameraTrack::At(float progress) const { return Place(progress, Freedom(progress)); }

float CameraTrack::Freedom(float progress) const {
  const float steps = Clamp01(progress) * kSteps;
  const int step = std::min(static_cast<int>(steps), kSteps - 1);
  return Lerp(freedoms[step], freedoms[step + 1], steps - static_cast<float>(step));
}

Vec3 CameraTrack::Place(float progress, float freedom) const {
  const Vec3 bullet = route.At(progress);
  const Vec3 goal = route.At(1);
  const float way = -Sign(offsets(1).x * ending.side);
  const float swung = way * ending.swing * SmoothStep(InverseLerp(kSwingFrom, 1, progress));
  const Vec3 beside = bullet + route.Axes() * (offsets(progress) * Vec3{ending.side, 1, 1});
  const Vec3 wish = goal + Quat::Euler(0, swung, 0) * (beside - goal);
  const Vec3 tucked = Lerp(kSlipstream, kSlipstreamAtImpact, InverseLerp(kFallBackFrom, 1, progress));
  return Lerp(bullet + route.Axes() * tucked, wish, freedom);
}

bool CameraTrack::IsClear(int step, float freedom) const {
  const Vec3 place = Place(ProgressAt(step), freedom);
  const Vec3 before = Place(ProgressAt(std::max(step - 1, 0)), freedom);
  const Vec3 after = Place(ProgressAt(std::min(step + 1, kSteps)), freedom);
  using Framing::IsFree;
  return IsFree(route.At(ProgressAt(step)), place) && IsFree(before, place) && IsFree(place, after) &&
         Framing::HasRoom(place, Framing::kObstacles | LayerMask::Of({Layer_Display}));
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
