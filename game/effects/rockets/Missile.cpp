/*
 * Ages, turns, speeds up and moves the rocket in each frame, until its time is up or it touches
 * something. Explode then stops it, plays the burst and hides the model.
 */
#include "game/effects/rockets/Missile.h"

#include <utility>

#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"

namespace {

// A turn that would take less is made at once.
constexpr float kShortestTurnSeconds = 0.5f;

}  // namespace

void Missile::OnFrame() {
  if (!isMove) return;
  const float seconds = Time().Delta();
  lifeTime += seconds;
  if (lifeTime > MaximumLifeTime) return Explode();

  if (Target) TurnTo(lifeTime < AccelerationPeriod ? Vec3::Up : Target->Position() - Object().Position(), seconds);
  if (CurrentVelocity < MaximumVelocity) CurrentVelocity += AcceleratedVeocity * seconds;
  Object().Move(Object().Forward() * (CurrentVelocity * seconds), Space::World);
}

void Missile::TurnTo(Vec3 direction, float seconds) {
  // It turns faster as it speeds up: at 15 of 30 it makes 60 of its 120 degrees a second, and at a
  // standstill none.
  const float degreesPerSecond = MaximumRotationSpeed * CurrentVelocity / MaximumVelocity;
  if (degreesPerSecond <= 0) return;
  const float needed = Angle(Object().Forward(), direction) / degreesPerSecond;
  // At 60 degrees a second, 90 degrees need 1.5 seconds, so a frame of 0.03 covers 0.02 of the
  // way.
  const float share = needed < kShortestTurnSeconds ? 1 : Clamp01(seconds / needed);
  Object().SetRotation(Slerp(Object().Rotation(), Quat::LookRotation(direction), share));
}

void Missile::Explode() {
  // Later contacts end here, so the burst plays once.
  if (!std::exchange(isMove, false)) return;
  if (ps) ps->Play();
  if (model) model->SetActive(false);
}
