#pragma once

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

// Spins its object.
class BraskMonoRotation : public Component {
 public:
  Vec3 rotSpeed;  // degrees a second, for each of the local angles

  void OnCreate() override { rotCurr = Object().LocalAngles(); }
  void OnFrame() override { Rest(rotCurr + rotSpeed * Time().Delta()); }

  // It goes on from there.
  void Rest(Quat rotation) { Rest(rotation.EulerAngles()); }
  void Rest(Vec3 angles) {
    rotCurr = angles;
    Object().SetLocalAngles(angles);
  }

 private:
  Vec3 rotCurr;

  DESCRIBE(BraskMonoRotation, (Component), rotSpeed)
};
