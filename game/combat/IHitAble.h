#pragma once

#include <string>

#include "game/combat/Blow.h"

class SceneObject;

// Whatever a shot can hurt. It is a component on the object of the collider that stands for it.
class IHitAble {
 public:
  virtual ~IHitAble() = default;

  virtual void OnHit(const Blow& blow) = 0;
  virtual SceneObject& CurTransform() const = 0;
  // Of the actor that it belongs to. To a shot, all colliders that give one name are one target.
  virtual std::string GetName() const = 0;
  virtual Collider* CurCollider() const = 0;
  // Whether such a blow is all that it takes to set it off or to wreck it.
  virtual bool GivesWay(const Blow& /*blow*/) const { return false; }
  // Whether it flies to pieces of its own, which the usual dust would hide.
  virtual bool Splinters() const { return false; }
  // True of shootable props: a bullet that has gone through anything else passes them by.
  virtual bool NeedsClearShot() const { return false; }
};
