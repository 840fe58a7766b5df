/*
 * Turns another object a little in each late frame, in proportion to the time passed.
 */
#pragma once

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"

// A turntable.
class Test_Rotate : public Component {
 public:
  Ref<SceneObject> rotateObj;
  Vec3 axis = Vec3::Up;
  float rotateSpeed = 10;  // degrees a second

  void OnLateFrame() override {
    // At 10 degrees a second, a frame of 0.02 seconds turns it by 0.2 degrees.
    if (rotateObj) rotateObj->Turn(Quat::Euler(axis * (Time().Delta() * rotateSpeed)));
  }

  DESCRIBE(Test_Rotate, (Component), rotateObj, axis, rotateSpeed)
};
