#pragma once

#include "engine/scene/SceneObject.h"
#include "game/combat/IHitAble.h"

// The weak spot of a vehicle, a tank or its filler cap: the one place where a bullet hurts it, and only once.
class VitalPartCtrl : public Component, public IHitAble {
 public:
  bool invincible = false;

  void OnCreate() override;

  void OnHit(const Blow& blow) override;
  bool GivesWay(const Blow& blow) const override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return Object().name; }
  Collider* CurCollider() const override;

  DESCRIBE(VitalPartCtrl, (Component), invincible)
};
