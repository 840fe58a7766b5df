#include "game/mission/scenery/Fright.h"

#include <array>
#include <span>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/core/Layers.h"
#include "game/mission/scenery/Figure.h"
#include "game/mission/scenery/Procession.h"
#include "game/npc/AnimId.h"
#include "game/npc/Slump.h"

namespace {

constexpr char kCowers[] = "617";
constexpr char kLooksAbout[] = "616";
constexpr char kFidgets[] = "637";  // on a chair
constexpr char kRuns[] = "803";
constexpr char kWalks[] = "201";
constexpr float kRunSpeed = 3.4f;
constexpr float kWalkSpeed = 1.5f;
constexpr float kDiveSpeed = 2.6f;

constexpr float kStep = 1;  // metres
constexpr float kSeatDepth = 0.5f;
constexpr int kSteps = 12;
constexpr float kHighestKerb = 0.35f;
constexpr LayerMask kSurroundings = LayerMask::Of({Layer_Scene});

bool IsFree(Vec3 from, Vec3 to) {
  for (const float height : {0.45f, 1.2f}) {
    if (Physics().Between(from + Vec3::Up * height, to + Vec3::Up * height, kSurroundings)) return false;
  }
  return true;
}

// As far as one can run from there in that direction, on the ground.
std::vector<Vec3> WayAlong(Vec3 place, Vec3 direction) {
  std::vector<Vec3> way;
  while (std::ssize(way) < kSteps) {
    const Vec3 above = place + direction * kStep + Vec3::Up * kHighestKerb;
    const auto ground = Physics().RayNearest({above, -Vec3::Up}, 2 * kHighestKerb, kSurroundings);
    if (!ground || !IsFree(place, ground->point)) break;
    way.push_back(place = ground->point);
  }
  return way;
}

// The first that is long enough, or else the longest. One who sits can only get up forwards.
std::vector<Vec3> WayFrom(const SceneObject& person, Vec3 impact, bool isSeated) {
  constexpr int kNarrowTurns = 3;
  constexpr std::array<float, 7> kTurns = {0, 30, -30, 60, -60, 100, -100};
  const Vec3 away = Normalize(Flat(person.Position() - impact));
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

}  // namespace

void Fright::Strike(Figure& figure, Vec3 impact, bool isVeryNear) {
  Fright* fright = figure.Object().Find<Fright>();
  if (fright && !fright->isGoingBack) return;
  if (!fright) fright = &figure.Object().Add<Fright>();
  fright->StopAllRoutines();
  fright->StartRoutine(fright->Flee(impact, isVeryNear));
}

void Fright::OnCreate() {
  heading = Object().Rotation();
  const Animator* const animator = Object().Find<Animator>();
  isSeated = animator && IsSeated(*animator);
  HoldProcession(true);
}

void Fright::OnDestroy() { HoldProcession(false); }

Routine Fright::Flee(Vec3 impact, bool isVeryNear) {
  isGoingBack = false;
  RandomGenerator chance(std::hash<std::string>()(Object().Parent()->name));
  const std::vector<Vec3> way = WayFrom(Object(), impact, isSeated && trail.empty());
  const bool keepsSeat = isSeated && trail.empty() && way.empty();

  co_await Wait::Seconds(chance.Range(0.05f, 0.3f));
  trail.push_back(Object().Position());
  if (isVeryNear && !keepsSeat) {
    Play(kCowers);
    co_await GoTo(way.empty() ? Object().Position() : way.front(), kDiveSpeed);
    co_await Wait::Seconds(chance.Range(3.0f, 5.0f));
  }
  if (!way.empty()) Play(kRuns);
  for (const Vec3 place : way) {
    co_await GoTo(place, kRunSpeed);
    trail.push_back(place);
  }
  Play(keepsSeat ? kFidgets : kCowers);
  co_await Wait::Seconds(chance.Range(8.0f, 14.0f));
  if (!keepsSeat) Play(kLooksAbout);
  co_await Wait::Seconds(chance.Range(2.0f, 4.0f));

  isGoingBack = true;
  if (trail.size() > 1) Play(kWalks);
  while (!trail.empty()) {
    co_await GoTo(trail.back(), kWalkSpeed);
    trail.pop_back();
  }
  Object().SetRotation(heading);
  Play(Object().Find<Figure>()->animId);
  Destroy(*this);
}

Routine Fright::GoTo(Vec3 place, float speed) {
  while (Object().Position() != place) {
    const Vec3 here = Object().Position();
    Object().SetPose(MoveTowards(here, place, speed * Time().Delta()), Quat::LookRotation(Flat(place - here)));
    co_await Wait::NextFrame();
  }
}

void Fright::Play(const std::string& animId) const {
  if (Animator* const animator = Object().Find<Animator>()) AnimId(animId).PlayOn(*animator);
}

void Fright::HoldProcession(bool held) const {
  const SceneObject* const parent = Object().Parent();
  if (Procession* const procession = parent ? parent->Find<Procession>() : nullptr) procession->SetEnabled(!held);
}
