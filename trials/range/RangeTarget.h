#pragma once

#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/Ease.h"
#include "game/combat/IHitAble.h"

class DecalRenderer;

// A wooden figure of the shooting range. It tips over when it is hit, keeps the hole, and rises again.
class RangeTarget : public Component, public IHitAble {
 public:
  float swing = 0;  // metres that it runs to either side
  float speed = 1;  // metres a second, in the middle of its run
  float downSeconds = 2;
  Ref<DecalRenderer> holes;
  std::shared_ptr<AudioClip> knock;

  void OnStart() override;
  void OnFrame() override;

  void OnHit(const Blow& blow) override;
  SceneObject& CurTransform() const override { return Object(); }
  std::string GetName() const override { return Object().name; }
  Collider* CurCollider() const override;

 private:
  Routine FallAndRise();
  void TipTo(float degrees, float seconds, Ease ease);

  Vec3 home;
  float runTime = 0;
  bool isDown = false;

  DESCRIBE(RangeTarget, (Component), swing, speed, downSeconds, holes, knock)
};
