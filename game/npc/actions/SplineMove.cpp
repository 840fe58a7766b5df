/*
 * Runs an actor along a curve in two stages: a target point moves from sample to sample of the
 * curve, and the actor's body follows that point at the same speed. BeginWork builds the samples,
 * so LogicMove does nothing until they exist. Each LogicMove turns the body, moves the target,
 * reports the waypoints the target comes near, picks the next sample and moves the body last.
 */
#include "game/npc/actions/SplineMove.h"

#include "engine/base/Clock.h"
#include "game/core/GameUtil.h"
#include "game/npc/IBehaviorAble.h"
#include "game/npc/IVehicle.h"

namespace {

// The faster the actor, the fewer samples: the share of a stretch between two of them, at two speeds.
constexpr float kSlowSpeed = 1;
// A stretch gets about 1 / 0.05 = 20 samples at the slow speed and 1 / 0.1 = 10 at the fast one.
constexpr float kSlowStep = 0.05f;
constexpr float kFastSpeed = 15;
constexpr float kFastStep = 0.1f;
// A point counts as reached when it is this many seconds away.
constexpr float kReachSeconds = 0.1f;

}  // namespace

// Target and start both begin at the actor's own place, so he isn't pulled anywhere before the
// first sample. The start is kept for routes that begin again, and -1 matches no index, so
// waypoint 0 can be reported.
bool SplineMove::Prepare() {
  if (!Movement::Prepare()) return false;
  startPosition = targetPosition = Object().Position();
  lookDirection = Object().Forward();
  currentPoint = 0;
  samplesForward = true;
  effectWaypoint = -1;
  return true;
}

void SplineMove::BeginWork() {
  Movement::BeginWork();
  SampleCurve();
}

void SplineMove::SampleCurve() {
  float speed = behaviorAble->CurMoveSpeed();
  // An actor who stands still has no speed to go by, so a vehicle's cruise speed stands in. The
  // spacing is chosen here once and does not follow later changes of speed.
  if (speed <= 0) {
    const IVehicle* const vehicle = behaviorAble.As<IVehicle>();
    speed = vehicle ? vehicle->CruiseSpeed() : 0;
  }
  std::vector<Vec3> controlPoints;
  for (const Waypoint& waypoint : Route().waypoints) controlPoints.push_back(waypoint.Position());
  const float step = GameUtil::LinearTranfer(speed, kSlowSpeed, kFastSpeed, kSlowStep, kFastStep);
  splinePoints = GameUtil::GenerateSplinePoints(controlPoints, step, false);
}

void SplineMove::LogicMove() {
  if (splinePoints.empty()) return;
  SceneObject& body = behaviorAble->CurTransform();
  const float step = Speed() * Time().Delta();
  const Vec3 sample = splinePoints[currentPoint];

  const Vec3 heading = Flat(sample - targetPosition);
  // When the target already sits on the sample the heading is zero and gives no direction, so the
  // last one is kept.
  if (heading != Vec3::Zero) lookDirection = Route().reverseMove ? -heading : heading;
  targetPosition = MoveTowards(targetPosition, sample, step);
  const float turn = behaviorAble->CurRotateSpeed() * Time().Delta();
  body.SetRotation(Lerp(body.Rotation(), Quat::LookRotation(lookDirection), turn));

  PassWaypoints();
  // The stage is read after PassWaypoints, so if an arrival ends the work, the sample stays where
  // it is.
  if (current->stage == Stage::Work && !Route().waitingPoint && IsNear(sample)) AdvanceSample();
  body.SetPosition(MoveTowards(body.Position(), targetPosition, step));
}

// The reach grows with speed: 0.3 at speed 3. At speed 0 nothing is near, because the comparison
// is strict.
bool SplineMove::IsNear(Vec3 point) const { return Distance(point, targetPosition) < Speed() * kReachSeconds; }

void SplineMove::PassWaypoints() {
  for (int index = 0; index <= Route().LastIndex() && current->stage == Stage::Work; ++index) {
    // The exchange runs only for a near waypoint, so effectWaypoint keeps the last one while the
    // target is between two. That stops a second arrival on the next tick, yet lets the same
    // waypoint count again after another has been passed.
    if (IsNear(Route().waypoints[index].Position()) && std::exchange(effectWaypoint, index) != index) Arrive(index);
  }
}

void SplineMove::AdvanceSample() {
  const int next = currentPoint + (samplesForward ? 1 : -1);
  if (next >= 0 && next < static_cast<int>(splinePoints.size())) {
    currentPoint = next;
  } else if (Route().mode == RouteMode::PingPong) {
    // Only the direction flips here, and the next call takes the step. With 20 samples, index 19
    // stays for now and 18 follows. A route of mode Once matches no branch and stays at its last
    // sample.
    samplesForward = !samplesForward;
  } else if (Route().mode != RouteMode::Once) {
    currentPoint = 0;
    targetPosition = startPosition;
    StartOverAt(startPosition);
  }
}

void SplineMove::DoComplete() {
  PlayIdleAnim();
  Movement::DoComplete();
}
