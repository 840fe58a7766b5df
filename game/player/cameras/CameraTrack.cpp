#include "game/player/cameras/CameraTrack.h"

#include <algorithm>
#include <optional>
#include <utility>
#include <vector>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace {

constexpr LayerMask kObstacles = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Npc});
constexpr float kClearance = 0.18f;  // beyond the corners of the near plane
constexpr Vec3 kSlipstream{0, 0.035f, -0.45f};
constexpr Vec3 kSlipstreamAtImpact{0, 0.035f, -1.1f};  // out of the way of a victim who doubles up
constexpr float kFallBackFrom = 0.8f;
constexpr float kLeastRise = 0.3f;     // metres up for each metre of retreat
constexpr float kLeastRetreat = 1.2f;  // that is made even if the body is lost from sight
constexpr int kFreedomsTried = 5;
constexpr float kRoomWorthAFace = 0.9f;  // of the room on the other side
constexpr float kFastestTuck = 0.09f;    // freedom given up or regained in one step

// Metres to the first thing that a camera can't see through.
std::optional<float> Obstacle(Vec3 from, Vec3 direction, float length) {
  std::vector<RayHit> hits;
  Physics().RayAll({from, direction}, length, kObstacles, hits);
  const auto solid = std::ranges::find_if(hits, [](const RayHit& hit) { return hit.object->tag != Tag_Glass; });
  return solid == hits.end() ? std::nullopt : std::optional(solid->distance);
}

bool IsFree(Vec3 from, Vec3 to) { return from == to || !Obstacle(from, Normalize(to - from), Distance(from, to)); }

bool HasRoom(Vec3 place) {
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(place, kClearance, kObstacles, touched);
  return std::ranges::all_of(touched, [](const Ref<Collider>& one) { return one->Object().tag == Tag_Glass; });
}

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

// It goes back up the line of the shot, which is also free of awnings, leaves and whatever else has no collider.
Vec3 CameraTrack::Retreat(Vec3 from, float metres, Vec3 watched) const {
  const Vec3 goal = route.At(1);
  Vec3 wish = goal - route.Direction() * (Distance(from, goal) + metres);
  wish.y = std::max(wish.y, goal.y + metres * kLeastRise);
  const Vec3 direction = Normalize(wish - from);

  float room = Obstacle(from, direction, metres).value_or(metres);
  const auto isGood = [&] {
    const Vec3 place = from + direction * room;
    return HasRoom(place) && (room <= kLeastRetreat || IsFree(place, watched));
  };
  while (room > 0 && !isGood()) room -= kClearance;
  return from + direction * std::max(room, 0.0f);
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
  return IsFree(route.At(ProgressAt(step)), place) && IsFree(before, place) && IsFree(place, after) && HasRoom(place);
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
