#pragma once

#include <string_view>

#include "engine/scene/SceneObject.h"
#include "game/effects/rockets/MissileParam.h"

class ParticleSystem;
struct MissileSetting;

// The base of rockets: it gathers speed along its nose until it explodes or its time is up. Each kind steers, and does
// its own harm.
class MissileCtrl : public Component {
 public:
  // Each includes the one before.
  enum class Blast { Silent, Harmless, Harmful };

  Ref<SceneObject> model;        // spins about its own z
  float modelRotateSpeed = 200;  // degrees a second
  Ref<ParticleSystem> smoke;     // hangs in the air after the rocket has gone
  float explodeScale = 1;

  // A new rocket, where the launcher holds it. Null when the setting lacks something.
  static SceneObject* CloneFor(const MissileSetting& launcher);

  void OnFrame() override;
  // Destroys the rocket. Only the first call counts.
  void Explode(Blast blast);

 protected:
  // In every frame, before it moves. It may explode.
  virtual void Steer() = 0;
  virtual void DealDamage() = 0;
  virtual void ShowExplosion();
  virtual Vec3 PlaceOfExplosion() const { return Object().Position(); }

  // Turns towards the point, once the first straight stretch lies behind.
  void HomeIn(Vec3 targetPos);
  // By that share of the way in a second.
  void TurnTowards(Vec3 point, float eagerness);
  void PlayBlast(std::string_view effectId, Vec3 place) const;
  float LifeTimer() const { return lifeTimer; }

  MissileParam missileParam;

 private:
  void Advance(float seconds);
  void LeaveSmoke();

  float curVelocity = 0;
  float lifeTimer = 0;
  bool hasExploded = false;

  DESCRIBE(MissileCtrl, (Component), model, modelRotateSpeed, smoke, explodeScale)
};
