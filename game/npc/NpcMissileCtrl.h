#pragma once

#include "engine/base/Event.h"
#include "game/combat/IHitAble.h"
#include "game/core/MissionState.h"
#include "game/effects/rockets/MissileCtrl.h"

class NpcController;

// A rocket that somebody has fired at the player or his drone. It hurts nobody else, and a bullet or a rocket brings it
// down.
class NpcMissileCtrl : public MissileCtrl, public IHitAble {
 public:
  float atkRadius = 2.5f;

  // The way is clear, as the player is told: what still flies bursts, and hurts nobody.
  inline static Event<> Truce;

  // `launcher` is in its gunner's hands.
  static void Launch(const MissileSetting& launcher, float damage, SceneObject& target, const MissileParam& flight);

  void OnCreate() override;
  void OnTriggerContact(Collider& other) override;

  void OnHit(const Blow& blow) override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return Object().name; }
  Collider* CurCollider() const override;

 private:
  void Steer() override;
  void DealDamage() override;
  Vec3 PlaceOfExplosion() const override;
  void MissionStateChangedCallback(MissionState oldState, MissionState curState);

  float damage = 0;
  Ref<NpcController> gunner;   // it is born within his reach, and passes through him and all that he carries
  Ref<SceneObject> targetObj;  // when it has gone, the rocket flies straight on
  Vec3 targetPos_Offset;       // it aims so far below the eye, and is seen coming

  DESCRIBE(NpcMissileCtrl, (MissileCtrl), atkRadius)
};
