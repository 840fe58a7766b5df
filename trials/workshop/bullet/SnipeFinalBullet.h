#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/base/Curve.h"
#include "trials/workshop/bullet/SnipeBullet.h"

class CameraFinalBullet;

// Another way to film the last bullet than the game's `CameraKill`: a state of its animator drives it, and it carries
// the camera of `Test_FinalBullet` through a world in slow motion. It stays where it arrives.
class SnipeFinalBullet : public SnipeBullet {
 public:
  Ref<SceneObject> cameraAnchor;
  Ref<SceneObject> bulletObject;  // what is seen, and spins
  float duration = 1;             // real seconds of the flight
  float length = 1;               // and of the animator's state
  // Each is stretched over the flight.
  Curve positionCurve;  // the share of the way
  Curve blurCurve;
  float rotateSpeed = 500;  // degrees in a second of game time
  float timeScaleRatio = 0.05f;

  void Init(Vec3 position, Vec3 forward, Vec3 hurtPos) override;
  // Ends the flight, the slow motion and the blur.
  void DestroyThis() override;
  void OnDestroy() override;

  void SetAnimationNormalizedTime(float percent);

 private:
  Ref<CameraFinalBullet> gameCamera;

  DESCRIBE(SnipeFinalBullet, (Component), cameraAnchor, bulletObject, duration, length, positionCurve, blurCurve,
           rotateSpeed, timeScaleRatio)
};

// Sits on the state that drives the flight.
class SnipeFinalActionListener : public StateBehaviour {
 public:
  Ref<SnipeFinalBullet> bullet;

  std::shared_ptr<StateBehaviour> Copy() const override { return std::make_shared<SnipeFinalActionListener>(*this); }
  void OnStateUpdate(float normalizedTime) override {
    if (bullet) bullet->SetAnimationNormalizedTime(normalizedTime);
  }

  DESCRIBE(SnipeFinalActionListener, (StateBehaviour))
};
