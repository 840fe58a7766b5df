/*
 * Throws a spent case along a falling curve while it spins, then plays its landing sound and
 * destroys it when the flight time is over, whatever lies below.
 */
#include "game/player/weapons/EmptyCase.h"

#include "engine/base/Random.h"
#include "engine/scene/SceneObject.h"
#include "game/core/AudioManager.h"

void EmptyCase::OnCreate() {
  RandomGenerator chance(Time().FrameCount());
  const auto factor = [&] { return chance.Range(1 - spread, 1 + spread); };
  const auto varied = [&](Vec3 v) { return Vec3{v.x * factor(), v.y * factor(), v.z * factor()}; };
  // The rotation is applied once, as the case leaves, so its later tumbling doesn't bend its path.
  worldVelocity = Object().Rotation() * varied(velocity);
  spin = varied(spin);
  After(Wait::Seconds(flightTime), [this] { Land(); });
}

void EmptyCase::OnFrame() {
  const float seconds = Time().Delta();
  worldVelocity.y -= gravity * seconds;
  Object().Move(worldVelocity * seconds, Space::World);
  Object().Turn(Quat::Euler(spin * seconds));
}

void EmptyCase::Land() {
  AudioManager::Instance().PlaySound2D(landing, false, landingVolume);
  Destroy(Object());
}
