/*
 * Moves an object along a spline at a steady pace. OnStart measures the path, OnFrame turns the
 * metres of each frame into a share of that length, and Place sets the pose. A missing path, or
 * one of length 0, leaves the object where it is.
 */
#include "trials/StreetTraveller.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

namespace {

constexpr float kTurnDegreesPerSecond = 360;
constexpr float kThereAndBack = 2;

}  // namespace

void StreetTraveller::OnStart() {
  pathLength = path ? path->PathLength() : 0;
  progress = start;
  // With no limit on the turn, the object faces its way from the first frame instead of swinging
  // round to it.
  if (pathLength > 0) Place(kInfinity);
}

void StreetTraveller::OnFrame() {
  if (!path || pathLength == 0) return;
  const float way = speed * Time().Delta();
  // Runs from 0 to 2 so that ping-pong has a way back: on a path of 10 metres, speed 2 adds 0.2 a
  // second.
  progress = Repeat(progress + way / pathLength, kThereAndBack);
  Place(kTurnDegreesPerSecond * Time().Delta());

  for (const Ref<SceneObject>& wheel : wheels) {
    // A wheel's radius is the height of its centre above the object's origin, which must therefore
    // lie on the ground.
    const float radius = wheel->Position().y - Object().Position().y;
    wheel->Turn(Quat::AngleAxis(Degrees(way / radius), Vec3::Right));
  }
}

void StreetTraveller::Place(float mostDegreesOfTurn) {
  const float parameter = WrapParameter(progress, wrap);
  const bool isOnWayBack = wrap == SplineWrap::PingPong && progress > 1;
  const Quat facing = Quat::LookRotation(Flat(path->DirectionAt(parameter)) * (isOnWayBack ? -1.0f : 1.0f));
  Object().SetPose(path->PositionAt(parameter), RotateTowards(Object().Rotation(), facing, mostDegreesOfTurn));
}
