#pragma once

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class FreeBody;

enum class ForceMode {
  Force,           // newtons, for the length of one step
  Impulse,         // newton seconds
  VelocityChange,  // whatever the mass
};

// Hands its object to the simulation, in the shape of the solid colliders on and below it. While it is kinematic the
// game moves the object, and forces do nothing. Setting the transform of a free body moves it there, at its speed.
// All fields may be written at any time and count from the next step.
class Rigidbody : public Component {
 public:
  float mass = 1;  // kilograms
  bool useGravity = true;
  bool isKinematic = false;
  bool interpolate = true;  // outside of steps the object stands between its last two poses
  float drag = 0;           // the share of its speed that it loses in a second, 0 to 1
  float angularDrag = 0.05f;
  Vec3 movesAlong = Vec3::One;  // 0 freezes that axis of the world
  Vec3 turnsAbout = Vec3::One;

  Vec3 velocity;
  Vec3 angularVelocity;  // radians a second about the world's axes

  void OnEnable() override;
  void OnDisable() override;

  void AddForce(Vec3 force, ForceMode mode = ForceMode::Force);
  void AddForceAtPoint(Vec3 force, Vec3 point, ForceMode mode = ForceMode::Force);
  void AddRelativeTorque(Vec3 torque);  // about its own axes, for one step
  // A force away from `center` for one step, which weakens to nothing at `radius`.
  void AddExplosionForce(float strength, Vec3 center, float radius);
  void MovePosition(Vec3 position);

  bool IsSleeping() const;  // free, and come to rest

 private:
  friend class FreeBody;
  friend class Simulation;

  float SafeMass() const;
  Vec3 ImpulseOf(Vec3 force, ForceMode mode) const;

  // What is to turn it in the next step. Only then is its centre of mass known, so the moment is taken about the
  // object's origin, and the impulses that made it are kept.
  Vec3 pendingMoment;
  Vec3 pendingImpulse;
  FreeBody* simulated = nullptr;

  DESCRIBE(Rigidbody, (Component), mass, useGravity, isKinematic, interpolate, drag, angularDrag, movesAlong,
           turnsAbout)
};
