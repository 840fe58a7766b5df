#pragma once

#include "engine/scene/SceneObject.h"

class ParticleSystem;

// A rocket for show: it climbs, homes in on its target, and bursts without harming anybody. Its object stays.
class Missile : public Component {
 public:
  float MaximumRotationSpeed = 120;  // degrees a second, at full speed
  float AcceleratedVeocity = 12.8f;
  float MaximumVelocity = 30;
  float MaximumLifeTime = 8;
  float AccelerationPeriod = 0.5f;  // seconds for which it climbs
  Ref<SceneObject> Target;          // without one it flies straight on
  Ref<ParticleSystem> ps;           // the burst
  Ref<SceneObject> model;

  void OnFrame() override;
  void OnTriggerContact(Collider& /*other*/) override { Explode(); }

 private:
  void TurnTo(Vec3 direction, float seconds);
  void Explode();

  float CurrentVelocity = 0;
  float lifeTime = 0;
  bool isMove = true;

  DESCRIBE(Missile, (Component), MaximumRotationSpeed, AcceleratedVeocity, MaximumVelocity, MaximumLifeTime,
           AccelerationPeriod, Target, ps, model)
};
