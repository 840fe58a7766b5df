#include "game/player/cameras/Framing.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"

namespace Framing {
namespace {

constexpr LayerMask kObstacles = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Npc});
constexpr float kClearance = 0.18f;  // beyond the corners of the near plane
constexpr float kLeastDepth = 0.1f;
constexpr float kNearestPlace = 1.3f;
constexpr float kSightMargin = 0.4f;  // of the camera's height: copings and sills stand out beyond their colliders
constexpr float kSideMargin = 0.15f;  // of its distance: so do jambs and pilasters
constexpr float kAboveTheBody = 0.3f;

// Degrees. A glide that went farther round would pass over the falling body.
constexpr float kBestElevation = 38;
constexpr float kElevations[] = {kBestElevation, 25, 52, 68};
constexpr int kTurnStep = 20;
constexpr int kWidestGlide = 80;

// What a place is worth, against 1 for staying on the camera's side.
constexpr float kWorthOfSight = 12;
constexpr float kWorthOfRoom = 3;
constexpr float kWorthOfProfile = 1.6f;
constexpr float kWorthOfHeadEnd = 0.5f;
constexpr float kWorthOfElevation = 2;

// Metres to the first thing that a camera can't see through.
std::optional<float> Obstacle(Vec3 from, Vec3 direction, float length) {
  std::vector<RayHit> hits;
  Physics().RayAll({from, direction}, length, kObstacles, hits);
  const auto solid = std::ranges::find_if(hits, [](const RayHit& hit) { return hit.object->tag != Tag_Glass; });
  return solid == hits.end() ? std::nullopt : std::optional(solid->distance);
}

Vec3 MeanOf(Subject subject) {
  Vec3 sum;
  for (const Ball& ball : subject) sum += ball.center;
  return sum / static_cast<float>(subject.size());
}

// On a plane one metre before the camera.
struct Extent {
  Vec2 low{kInfinity, kInfinity};
  Vec2 high{-kInfinity, -kInfinity};
};

Extent ExtentOf(Subject subject, Vec3 place, Quat rotation) {
  Extent extent;
  for (const Ball& ball : subject) {
    const Vec3 seen = Inverse(rotation) * (ball.center - place);
    const float depth = std::max(seen.z, kLeastDepth);
    extent.low = {std::min(extent.low.x, (seen.x - ball.radius) / depth),
                  std::min(extent.low.y, (seen.y - ball.radius) / depth)};
    extent.high = {std::max(extent.high.x, (seen.x + ball.radius) / depth),
                   std::max(extent.high.y, (seen.y + ball.radius) / depth)};
  }
  return extent;
}

}  // namespace

bool IsFree(Vec3 from, Vec3 to) { return from == to || !Obstacle(from, Normalize(to - from), Distance(from, to)); }

bool HasRoom(Vec3 place) {
  std::vector<Ref<Collider>> touched;
  Physics().SphereAll(place, kClearance, kObstacles, touched);
  return std::ranges::all_of(touched, [](const Ref<Collider>& one) { return one->Object().tag == Tag_Glass; });
}

float ShareSeen(Vec3 place, Subject subject) {
  const auto isSeen = [place](const Ball& ball) {
    const Vec3 top = ball.center + Vec3::Up * (ball.radius / 2);
    const Vec3 below = Vec3::Up * ((top.y - place.y) * kSightMargin);
    const Vec3 beside = Cross(Vec3::Up, top - place) * kSideMargin;
    return std::ranges::all_of(std::array{Vec3::Zero, below, beside, -beside},
                               [&](Vec3 shift) { return IsFree(place + shift, top); });
  };
  return static_cast<float>(std::ranges::count_if(subject, isSeen)) / static_cast<float>(subject.size());
}

Vec3 MiddleOf(Subject subject, Vec3 place) {
  const Vec3 toMean = MeanOf(subject) - place;
  const Quat rotation = Quat::LookRotation(toMean);
  const Extent extent = ExtentOf(subject, place, rotation);
  const Vec2 middle = (extent.low + extent.high) / 2;
  return place + rotation * Vec3{middle.x, middle.y, 1} * Length(toMean);
}

float FieldOfViewFor(Subject subject, Vec3 place, Quat rotation, float aspect, float share) {
  const auto [low, high] = ExtentOf(subject, place, rotation);
  return 2 * Degrees(std::atan(std::max({-low.y, high.y, -low.x / aspect, high.x / aspect}) / share));
}

std::optional<Vec3> PlaceAbove(Subject body, float metres, Vec3 from, Move move) {
  const Vec3 middle = MeanOf(body) + Vec3::Up * kAboveTheBody;
  const Vec3 along = Normalize(Flat(body.front().center - body.back().center));
  const Quat towardsCamera = Quat::LookRotation(Flat(from - middle));
  const int widest = move == Move::Glide ? kWidestGlide : 180;

  std::optional<Vec3> best;
  float bestWorth = -kInfinity;
  for (int turn = -widest; turn <= widest; turn += kTurnStep) {
    for (const float elevation : kElevations) {
      const Vec3 direction = towardsCamera * Quat::Euler(-elevation, static_cast<float>(turn), 0) * Vec3::Forward;
      const float room = Obstacle(middle, direction, metres).value_or(metres) - 2 * kClearance;
      const Vec3 place = middle + direction * room;
      if (room < kNearestPlace || !HasRoom(place) || (move == Move::Glide && !IsFree(from, place))) continue;

      const float towardsHead = Dot(Normalize(Flat(direction)), along);
      const float worth = kWorthOfHeadEnd * towardsHead + kWorthOfSight * ShareSeen(place, body) +
                          kWorthOfRoom * room / metres - kWorthOfProfile * std::abs(towardsHead) -
                          kWorthOfElevation * std::abs(elevation - kBestElevation) / 90 -
                          (move == Move::Glide ? static_cast<float>(std::abs(turn)) / 180 : 0);
      if (worth <= bestWorth) continue;
      best = place;
      bestWorth = worth;
    }
  }
  return best;
}

}  // namespace Framing
