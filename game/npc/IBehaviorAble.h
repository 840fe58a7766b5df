#pragma once

#include <string>

#include "engine/base/Vector.h"
#include "game/combat/HitType.h"
#include "game/npc/StateID.h"

class ActionBase;
class SceneObject;

// Which distance decides whether an actor has arrived: the one on the ground, or the difference in height alone.
enum class Nearness { OnGround, InHeight };
// A smooth turn takes one frame's step with each call.
enum class Turning { Smooth, AtOnce };

// An actor that scripted actions drive and that the judge watches: a person, a vehicle, the agent.
class IBehaviorAble {
 public:
  virtual ~IBehaviorAble() = default;

  virtual SceneObject& CurTransform() const = 0;
  virtual const std::string& Name() const = 0;
  virtual bool IsAlive() const = 0;

  // Does nothing for an empty id or the one that plays. Also sets the move speed that belongs to the animation.
  virtual void ChangeAnim(const std::string& animId) = 0;
  // Empty for a state that has none.
  virtual std::string DefaultAnim(StateID state) const = 0;

  virtual bool ReachTarget(Nearness nearness, Vec3 target) const = 0;
  virtual void LookAtTarget(Turning turning, Vec3 target) = 0;
  // The soft shadow below it belongs to the ground: it would go along through the air.
  virtual void SetShadowVisable(bool /*visible*/) {}
  virtual float CurMoveSpeed() const = 0;
  virtual void SetCurMoveSpeed(float speed) = 0;
  virtual float CurRotateSpeed() const = 0;

  // The kind of the last blow that it took.
  virtual HitType CurHitType() const = 0;
  virtual void SetCurHitType(HitType type) = 0;
  // Null while no action drives it.
  virtual ActionBase* CurAction() const = 0;
  virtual void SetCurAction(ActionBase* action) = 0;
};
