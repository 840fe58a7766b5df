#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"

// A gun on show that drags spin about the vertical. It runs out, and later turns back to its side view.
class Test_GunRotate : public Component {
 public:
  float phoneMoveNum = 0.1f;  // degrees for a pixel
  float bufferSpeed = 1;      // the share of the last drag's pace with which it runs on
  float reduceSpeed = 1;      // by which that share falls in a second
  float reInitTime = 2;       // seconds after the last drag

  void OnCreate() override;
  void OnFrame() override;

 private:
  void Drag(Vec2 direction);

  float pace = 0;  // degrees a second
  float momentum = 0;
  bool isHeld = false;
  Tween turnBack;

  DESCRIBE(Test_GunRotate, (Component), phoneMoveNum, bufferSpeed, reduceSpeed, reInitTime)
};
