/*
 * Takes forces from the game and keeps them for the simulation, in which the body is listed while
 * it is enabled. Each force becomes an impulse first. Its push changes the velocity at once, but
 * what turns the body is gathered until the next step.
 */
#include "engine/physics/Rigidbody.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/physics/FreeBody.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/SceneObject.h"

void Rigidbody::OnEnable() { Physics().simulation.Add(*this); }

void Rigidbody::OnDisable() { Physics().simulation.Remove(*this); }

void Rigidbody::AddForce(Vec3 force, ForceMode mode) {
  if (!isKinematic) velocity += ImpulseOf(force, mode) / SafeMass();
}

void Rigidbody::AddForceAtPoint(Vec3 force, Vec3 point, ForceMode mode) {
  if (isKinematic) return;
  AddForce(force, mode);
  const Vec3 impulse = ImpulseOf(force, mode);
  pendingMoment += Cross(point - Object().Position(), impulse);
  pendingImpulse += impulse;
}

void Rigidbody::AddRelativeTorque(Vec3 torque) {
  if (!isKinematic) pendingMoment += Object().Rotation() * ImpulseOf(torque, ForceMode::Force);
}

// Weakens evenly with distance: 100 N with a radius of 4 m are 75 N at 1 m. A radius of zero gives
// full strength everywhere, and a body right at the centre is pushed up.
void Rigidbody::AddExplosionForce(float strength, Vec3 center, float radius) {
  const Vec3 away = Object().Position() - center;
  const float share = radius > 0 ? Clamp01(1 - Length(away) / radius) : 1;
  const Vec3 direction = Length(away) > 0 ? Normalize(away) : Vec3::Up;
  AddForce(direction * strength * share);
}

void Rigidbody::MovePosition(Vec3 position) { Object().SetPosition(position); }

bool Rigidbody::IsSleeping() const { return simulated && !simulated->Native().isActive(); }

float Rigidbody::SafeMass() const {
  constexpr float kLightest = 0.001f;
  return std::max(kLightest, mass);
}

Vec3 Rigidbody::ImpulseOf(Vec3 force, ForceMode mode) const {
  switch (mode) {
    case ForceMode::Force: return force * Clock::kStepLength;
    // AddForce divides by the same mass again, so the change is exact for light and heavy bodies
    // alike.
    case ForceMode::VelocityChange: return force * SafeMass();
    case ForceMode::Impulse: break;
  }
  return force;
}
