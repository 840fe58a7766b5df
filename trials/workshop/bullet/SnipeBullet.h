#pragma once

#include "engine/scene/SceneObject.h"

// A bullet that knows its way. What moves it is up to a derived class.
class SnipeBullet : public Component {
 public:
  virtual void Init(Vec3 position, Vec3 forward, Vec3 hurtPos) {
    startPos = position;
    shootLength = Distance(position, hurtPos);
    canStart = true;
    Object().SetPose(position, Quat::LookRotation(forward));
  }
  virtual void DestroyThis() {
    canStart = false;
    Destroy(Object());
  }

  bool IsFlying() const { return canStart; }

 protected:
  Vec3 startPos;
  float shootLength = 0;
  bool canStart = false;
};
