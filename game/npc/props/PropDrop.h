#pragma once

#include "engine/base/Curve.h"
#include "game/npc/props/PropLoad.h"

class Spline;

// A load that slides down a path, until it bounces off somebody, touches the ground or comes to the path's end.
class PropDrop : public PropLoad {
 public:
  Ref<Spline> _spline;  // on another object: this one moves. Without one it just falls
  float speed = 1;      // metres a second
  float accelerate = 5;
  Curve speedCurve{{0, 1}};  // the share of `accelerate` along the path
  float bounceForce = 2;

  void OnFrame() override;

 protected:
  void ShowRing() override;
  void Release() override;
  HitType GetHitType() const override { return HitType::Collide; }
  void OnCrushed() override;
  void OnLanded() override;

 private:
  float clampedParam = 0;
  bool isSpline = false;

  DESCRIBE(PropDrop, (PropLoad), _spline, speed, accelerate, speedCurve, bounceForce)
};
