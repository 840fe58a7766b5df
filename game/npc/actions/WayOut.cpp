#include "game/npc/actions/WayOut.h"

#include <array>
#include <span>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"

namespace {

constexpr float kStride = 1;  // metres
constexpr float kSeatDepth = 0.5f;
constexpr int kSteps = 16;
constexpr float kHighestKerb = 0.35f;
constexpr LayerMask kSurroundings = LayerMask::Of({Layer_Scene});

bool IsFree(Vec3 from, Vec3 to) {
  for (const float height : {0.45f, 1.2f}) {
    if (Physics().Between(from + Vec3::Up * height, to + Vec3::Up * height, kSurroundings)) return false;
  }
  return true;
}

// As far as one can run from there in that direction. What a mission brings along may move, like a ship.
std::vector<Vec3> WayAlong(Vec3 place, Vec3 direction, int steps = kSteps) {
  std::vector<Vec3> way;
  while (std::ssize(way) < steps) {
    const Vec3 above = place + direction * kStride + Vec3::Up * kHighestKerb;
    const auto ground = Physics().RayNearest({above, -Vec3::Up}, 2 * kHighestKerb, kSurroundings);
    if (!ground || ground->object->FindAbove<MissionCtrl>() || !IsFree(place, ground->point)) break;
    way.push_back(place = ground->point);
  }
  return way;
}

}  // namespace

std::vector<Vec3> WayOut(const SceneObject& person, Vec3 danger, bool isSeated) {
  constexpr int kNarrowTurns = 3;
  constexpr std::array<float, 7> kTurns = {0, 30, -30, 60, -60, 100, -100};
  const Vec3 away = Normalize(Flat(person.Position() - danger));
  const Vec3 direction = isSeated || away == Vec3::Zero ? person.Forward() : away;
  const Vec3 start = person.Position() + (isSeated ? person.Forward() * kSeatDepth : Vec3::Zero);
  std::vector<Vec3> best;
  for (const float turn : std::span(kTurns).first(isSeated ? kNarrowTurns : kTurns.size())) {
    std::vector<Vec3> way = WayAlong(start, Quat::Euler(0, turn, 0) * direction);
    if (way.size() > best.size()) best = std::move(way);
    if (std::ssize(best) == kSteps) break;
  }
  return best;
}

std::vector<Vec3> WayToCover(const SceneObject& person, Vec3 danger) {
  constexpr int kDirections = 12;
  constexpr int kFarthest = 8;
  constexpr Vec3 kBelt{0, 0.7f, 0};
  constexpr float kReach = 1.2f;  // metres from him to what hides him
  const auto isHidden = [&](Vec3 place) {
    return Physics().RayNearest({place + kBelt, Normalize(Flat(danger - place))}, kReach, kSurroundings).has_value();
  };
  std::vector<Vec3> best;
  for (int i = 0; i < kDirections; ++i) {
    const Vec3 direction = Quat::Euler(0, 360.0f * static_cast<float>(i) / kDirections, 0) * Vec3::Forward;
    std::vector<Vec3> way =
        WayAlong(person.Position(), direction, best.empty() ? kFarthest : static_cast<int>(best.size()) - 1);
    const auto hidden = std::ranges::find_if(way, isHidden);
    if (hidden == way.end()) continue;
    way.erase(hidden + 1, way.end());
    best = std::move(way);
  }
  return best;
}

std::vector<Vec3> WayToFallen(const SceneObject& person, Vec3 fallen) {
  constexpr float kBeside = 0.8f;  // metres
  const Vec3 there = Flat(fallen - person.Position());
  const int steps = static_cast<int>((Length(there) - kBeside) / kStride);
  std::vector<Vec3> way = steps > 0 ? WayAlong(person.Position(), Normalize(there), steps) : std::vector<Vec3>();
  if (std::ssize(way) < steps) way.clear();
  return way;
}
