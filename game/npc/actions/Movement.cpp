/*
 * Leads an actor along the waypoints of the current entry. In each frame LogicWork either steps
 * toward the goal or, while `waitingPoint` is set, plays the animations of the point reached.
 * Arrive moves the index on first and deals with the reached point afterwards, so Goal() is by
 * then the next one. A route walked once keeps its last point as the goal and ends in DoComplete.
 */
#include "game/npc/actions/Movement.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/npc/IBehaviorAble.h"
#include "game/npc/IVehicle.h"

void Movement::Init(ActionEntry& entry) {
  ActionBase::Init(entry);
  for (Waypoint& waypoint : static_cast<MoveAction&>(entry).waypoints) {
    PrepareEvents(waypoint.onArrive, Object());
    for (EventCue& cue : waypoint.onArrive) cue.event.target = &Object();
  }
}

bool Movement::Prepare() {
  if (!ActionBase::Prepare()) return false;
  MoveAction& route = Route();
  // Gathering may move the waypoints in memory, so no pointer to one, such as `waitingPoint`, may
  // be kept across it.
  route.GatherWaypoints(Object().Position());
  route.nextNodeIndex = 0;
  route.moveForward = true;
  route.waitingPoint = nullptr;
  route.originTimer = 0;
  for (Waypoint& waypoint : route.waypoints) waypoint.waited = false;
  return true;
}

void Movement::BeginWork() {
  if (Route().waypoints.empty()) {
    DoComplete();
  } else {
    PlayMoveAnim();
  }
}

void Movement::LogicWork() {
  if (Route().waitingPoint) {
    LogicNode();
  } else {
    LogicMove();
  }
}

void Movement::LogicMove() {
  const Vec3 target = Goal().Position();
  if (behaviorAble->ReachTarget(Nearness::OnGround, target)) {
    ArriveAtGoal();
  } else {
    StepToward(target, Time().Delta());
  }
}

bool Movement::EndsAt(const Waypoint& waypoint) const {
  return Route().mode == RouteMode::Once && &waypoint == &Route().waypoints.back();
}

float Movement::SpeedFactor() const {
  // The waypoint's factor wins over the route's: 0 there and 1.5 on the route give 1.5. If neither
  // is positive it is 1, so the actor can't be stopped by them.
  const float factor = Goal().speedMul > 0 ? Goal().speedMul : Route().speedMul;
  return factor > 0 ? factor : 1;
}

float Movement::Speed() const { return behaviorAble->CurMoveSpeed() * SpeedFactor(); }

std::string Movement::MoveAnim() const {
  const std::string& chosen = Goal().moveAnimId.empty() ? Route().moveAnimId : Goal().moveAnimId;
  return chosen.empty() ? behaviorAble->DefaultAnim(Gait()) : chosen;
}

void Movement::PlayMoveAnim() { behaviorAble->ChangeAnim(MoveAnim()); }

void Movement::StepToward(Vec3 target, float seconds) {
  SceneObject& body = behaviorAble->CurTransform();
  const float ahead = Route().reverseMove ? -1 : 1;
  // In reverse the actor faces away from the target and steps backwards, which still brings it
  // nearer.
  const Quat facing = Quat::LookRotation(Flat(target - body.Position()) * ahead);
  body.SetRotation(Slerp(body.Rotation(), facing, behaviorAble->CurRotateSpeed() * seconds));

  const float step = Speed() * seconds;
  if (Route().keepHorizontal) {
    body.Move(Vec3::Forward * (ahead * step));
  } else {
    // Stops at the target even if the step is longer; the step along the facing has no such limit.
    body.SetPosition(MoveTowards(body.Position(), target, step));
  }
}

void Movement::ArriveAtGoal() {
  MoveAction& route = Route();
  // Of four points, reaching 3 puts the actor on 0. Arrive then still handles point 3, so its
  // events and wait take place at the start, and heads for 0.
  if (route.mode == RouteMode::Reset && route.nextNodeIndex == route.LastIndex()) {
    StartOverAt(route.waypoints.front().Position());
  }
  Arrive(route.nextNodeIndex);
}

void Movement::Arrive(int index) {
  MoveAction& route = Route();
  route.HeadOnFrom(index);
  if (CheckNodeWait(route.waypoints[index])) return;
  if (EndsAt(route.waypoints[index])) {
    DoComplete();
  } else {
    PlayMoveAnim();
  }
}

bool Movement::CheckNodeWait(Waypoint& waypoint) {
  // Only a finished wait sets this mark. A point without animations never gets it and throws its
  // events on every arrival.
  if (waypoint.waited) return false;
  ThrowEvents(waypoint.onArrive);
  const AnimElement& sequence = waypoint.animElement;
  if (sequence.IsEmpty()) return false;

  const int count = static_cast<int>(sequence.animParams.size());
  Route().playback = AnimPlayback(sequence.mode == AnimElement::Mode::Random ? Random().Range(0, count) : 0);
  Route().waitingPoint = &waypoint;
  return true;
}

void Movement::LogicNode() {
  MoveAction& route = Route();
  LogicWait();
  if (route.playback.Advance(route.waitingPoint->animElement, *behaviorAble, Time().Delta())) return;
  // Cleared before going on, or the next frame would take the actor to be waiting still.
  Waypoint& waypoint = *std::exchange(route.waitingPoint, nullptr);
  waypoint.waited = true;
  if (EndsAt(waypoint)) {
    DoComplete();
  } else {
    PlayMoveAnim();
  }
}

void Movement::DoComplete() {
  // Asked before Complete, after which `current` may be another entry. If the last point has
  // animations, its wait has already replaced the walk.
  const bool endsOnTheMove = !Route().waypoints.empty() && Goal().animElement.IsEmpty();
  Complete(*current);
  if (!endsOnTheMove) return;
  // Nobody should tread on the spot. What follows at once has begun by then, and goes on in the same stride.
  After(Wait::Frames(2), [this] {
    if (IsActive() && current->stage == Stage::Complete) PlayIdleAnim();
  });
}

void Movement::StartOverAt(Vec3 position) {
  behaviorAble->CurTransform().SetPosition(position);
  if (IVehicle* const vehicle = behaviorAble.As<IVehicle>()) vehicle->ChangeModelRandom();
}
