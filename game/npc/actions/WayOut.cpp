/*
 * Finds ways on foot by probing the ground with physics rays, one stride at a time. The searches
 * share WayAlong, which follows a single direction until something stops it; they differ in the
 * directions they try and in how they choose and cut the results. No state is kept between calls,
 * and an empty result means that no way was found.
 */
#include "game/npc/actions/WayOut.h"

#include <algorithm>
#include <array>
#include <span>

#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"

namespace {

constexpr float kStride = 1;  // metres
// At one metre a stride, the longest plain flight is 16 metres.
constexpr int kSteps = 16;
constexpr float kHighestKerb = 0.35f;
constexpr LayerMask kSurroundings = LayerMask::Of({Layer_Scene});

// The lower ray runs above kHighestKerb, so a kerb that one can step onto doesn't block the way.
// The upper one finds what hangs or stands at chest height.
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
    // The ray starts 0.35 above the last place and reaches 0.7 down, so on a level direction the
    // ground may rise or fall by at most 0.35 a stride.
    const Vec3 above = place + direction * kStride + Vec3::Up * kHighestKerb;
    const auto ground = Physics().RayNearest({above, -Vec3::Up}, 2 * kHighestKerb, kSurroundings);
    if (!ground || ground->object->FindAbove<MissionCtrl>() || !IsFree(place, ground->point)) break;
    // The next stride starts from the ground that was hit, so the way follows slopes and the
    // height limit applies to each stride, not to the whole way.
    way.push_back(place = ground->point);
  }
  return way;
}

// Below the kerb that he has come from there is traffic. One may cross it, but not stay.
bool IsOnRoad(Vec3 place, Vec3 from) {
  constexpr float kLowestKerb = 0.08f;
  // Measured against the starting place: from a pavement at 0.15, ground at 0 is road, while a
  // drop of 0.5 is not. For one who starts on the road itself the drop is 0, so it doesn't count
  // as road.
  const float drop = from.y - place.y;
  return drop > kLowestKerb && drop < kHighestKerb;
}

// The farthest of several ways that turn aside by so many degrees.
std::vector<Vec3> FarthestAlong(Vec3 from, Vec3 direction, std::span<const float> turns) {
  std::vector<Vec3> best;
  for (const float turn : turns) {
    std::vector<Vec3> way = WayAlong(from, Quat::Euler(0, turn, 0) * direction);
    while (!way.empty() && IsOnRoad(way.back(), from)) way.pop_back();
    // A tie keeps the earlier way, so the order of the turns is an order of preference. A way of
    // full length ends the search, since none can beat it.
    if (way.size() > best.size()) best = std::move(way);
    if (std::ssize(best) == kSteps) break;
  }
  return best;
}

Vec3 AwayFrom(Vec3 danger, Vec3 from) {
  const Vec3 away = Normalize(Flat(from - danger));
  // If the danger is on the same spot, or straight above or below, the flat difference is zero,
  // and world forward serves as a direction.
  return away == Vec3::Zero ? Vec3::Forward : away;
}

}  // namespace

std::vector<Vec3> WayOut(Vec3 from, Vec3 danger) {
  constexpr std::array<float, 7> kTurns = {0, 30, -30, 60, -60, 100, -100};
  return FarthestAlong(from, AwayFrom(danger, from), kTurns);
}

std::vector<Vec3> WayOutOfSeat(const SceneObject& person) {
  // The search begins half a metre in front of him, so the first point lies 1.5 metres ahead.
  constexpr float kSeatDepth = 0.5f;
  constexpr std::array<float, 3> kTurns = {0, 30, -30};
  return FarthestAlong(person.Position() + person.Forward() * kSeatDepth, person.Forward(), kTurns);
}

std::vector<Vec3> WayBesideSeat(const SceneObject& person, Vec3 danger) {
  const Vec3 right = Flat(person.Right());
  // A negative product means that the danger is on his right. With right = (1, 0, 0), himself at x
  // = 0 and the danger at x = 2 it is -2, so he goes left. The other side is tried only if that
  // step is blocked.
  const float farther = Dot(right, person.Position() - danger) < 0 ? -1.0f : 1.0f;
  std::vector<Vec3> way = WayAlong(person.Position(), right * farther, 1);
  return way.empty() ? WayAlong(person.Position(), right * -farther, 1) : way;
}

std::vector<Vec3> WayOutOfSight(Vec3 from, Vec3 danger, Vec3 eye) {
  constexpr int kFarthest = 34;
  constexpr int kNearest = 5;
  constexpr int kFarther = 2;
  constexpr std::array<float, 9> kTurns = {0, 25, -25, 50, -50, 75, -75, 105, -105};
  constexpr Vec3 kHead{0, 1.6f, 0};
  const Vec3 away = AwayFrom(danger, from);
  const auto isHidden = [&](Vec3 place) {
    return !IsOnRoad(place, from) && Physics().Between(eye, place + kHead, kSurroundings);
  };
  std::vector<Vec3> best;
  for (const float turn : kTurns) {
    // Once a way is found, later ones may only be shorter: after one of 12 points the rest get 11
    // steps. So the last one kept is the shortest.
    const int steps = best.empty() ? kFarthest : static_cast<int>(best.size()) - 1;
    std::vector<Vec3> way = WayAlong(from, Quat::Euler(0, turn, 0) * away, steps);
    // Also keeps the start of the search below inside the vector. Places are tested from the sixth
    // point on, so a corner nearer than that doesn't count.
    if (std::ssize(way) <= kNearest) continue;
    const auto hidden = std::find_if(way.begin() + kNearest, way.end(), isHidden);
    if (hidden == way.end()) continue;
    // Keeps the hidden place and one point beyond it, if there is one. Trimming road points
    // afterwards can't empty the way, because isHidden has refused a hidden place on the road.
    way.erase(hidden + std::min<std::ptrdiff_t>(kFarther, way.end() - hidden), way.end());
    while (IsOnRoad(way.back(), from)) way.pop_back();
    best = std::move(way);
  }
  return best;
}

std::vector<Vec3> WayToCover(Vec3 from, Vec3 danger) {
  constexpr int kDirections = 12;
  constexpr int kFarthest = 8;
  constexpr Vec3 kBelt{0, 0.7f, 0};
  constexpr float kReach = 1.2f;  // metres from him to what hides him
  // The ray runs level at belt height towards the danger and only 1.2 metres far, so cover must be
  // close to him, not just somewhere between the two.
  const auto isHidden = [&](Vec3 place) {
    return !IsOnRoad(place, from) &&
           Physics().RayNearest({place + kBelt, Normalize(Flat(danger - place))}, kReach, kSurroundings);
  };
  std::vector<Vec3> best;
  for (int i = 0; i < kDirections; ++i) {
    const Vec3 direction = Quat::Euler(0, 360.0f * static_cast<float>(i) / kDirections, 0) * Vec3::Forward;
    // The directions lie 30 degrees apart all round, even towards the danger. After a way of one
    // point the limit is 0 steps, and the remaining directions yield nothing.
    std::vector<Vec3> way = WayAlong(from, direction, best.empty() ? kFarthest : static_cast<int>(best.size()) - 1);
    const auto hidden = std::ranges::find_if(way, isHidden);
    if (hidden == way.end()) continue;
    way.erase(hidden + 1, way.end());
    best = std::move(way);
  }
  return best;
}

std::vector<Vec3> WayToFallen(Vec3 from, Vec3 fallen) {
  constexpr float kBeside = 0.8f;  // metres
  const Vec3 there = Flat(fallen - from);
  // Rounds down: at 5.5 metres, 4.7 becomes 4 steps, which end 1.5 metres from him. Nearer than
  // 1.8 metres there are no steps and the way is empty.
  const int steps = static_cast<int>((Length(there) - kBeside) / kStride);
  std::vector<Vec3> way = steps > 0 ? WayAlong(from, Normalize(there), steps) : std::vector<Vec3>();
  // A way that breaks off early doesn't lead to him, so a part of it is worth nothing.
  if (std::ssize(way) < steps) way.clear();
  return way;
}
