/*
 * Runs one figure's fright as a single routine: a short wait, perhaps a stare, the flight, a long
 * cower and the walk back along `trail`. `Strike` adds the component or restarts one that is
 * already going back, and the routine destroys it at the end. While it exists, the parent's
 * `Procession` is disabled.
 */
#include "game/mission/scenery/Fright.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "game/mission/scenery/Figure.h"
#include "game/mission/scenery/Procession.h"
#include "game/npc/AnimId.h"
#include "game/npc/Slump.h"
#include "game/npc/actions/WayOut.h"

namespace {

constexpr char kCowers[] = "617";
constexpr char kLooksAbout[] = "616";
constexpr char kStares[] = "643";
constexpr char kPoints[] = "644";
constexpr char kDucks[] = "649";  // on a chair
constexpr char kRuns[] = "803";
constexpr char kWalks[] = "201";
constexpr float kShareOfCurious = 0.4f;  // who look before they run
constexpr float kRunSpeed = 3.4f;
constexpr float kWalkSpeed = 1.5f;
constexpr float kDiveSpeed = 2.6f;

}  // namespace

void Fright::Strike(Figure& figure, Vec3 impact, bool isVeryNear) {
  Fright* fright = figure.Object().Find<Fright>();
  if (fright && !fright->isGoingBack) return;
  if (!fright) fright = &figure.Object().Add<Fright>();
  // The old walk back must stop first, or two routines would move the same figure.
  fright->StopAllRoutines();
  fright->StartRoutine(fright->Flee(impact, isVeryNear));
}

void Fright::OnCreate() {
  // Taken once, on creation, so a second fright on the way back doesn't replace the original
  // heading.
  heading = Object().Rotation();
  const Animator* const animator = Object().Find<Animator>();
  isSeated = animator && IsSeated(*animator);
  HoldProcession(true);
}

void Fright::OnDestroy() { HoldProcession(false); }

Routine Fright::Flee(Vec3 impact, bool isVeryNear) {
  isGoingBack = false;
  RandomGenerator chance(std::hash<std::string>()(Object().Parent()->name));
  // One after the other, so that not all of a crowd look for a way in the same frame.
  co_await Wait::Seconds(chance.Range(0.05f, isVeryNear ? 0.3f : 0.9f));
  const bool isCurious = !isVeryNear && !isSeated && trail.empty() && chance.Value() < kShareOfCurious;
  if (isCurious) {
    Object().SetRotation(Quat::LookRotation(Flat(impact - Object().Position())));
    Play(chance.Value() < 0.5f ? kStares : kPoints);
    co_await Wait::Seconds(chance.Range(4.0f, 8.0f));
  }
  // An empty trail means that this is the first fright. One who is struck again on his way back is
  // no longer in his seat, and flees like anybody else.
  const bool sits = isSeated && trail.empty();
  const std::vector<Vec3> way = sits ? WayOutOfSeat(Object()) : WayOut(Object().Position(), impact);
  const bool keepsSeat = sits && way.empty();
  // After a flight from A over B to C the trail is A, B, C, and he walks it from the end. A new
  // fright adds to what is left of it, so he still finds back to A.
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
  Play(keepsSeat ? kDucks : kCowers);
  co_await Wait::Seconds(chance.Range(40.0f, 80.0f));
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
  // This ends because `MoveTowards` stops exactly at the place. If he is there already, it returns
  // without waiting a frame.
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
