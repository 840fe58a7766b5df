#pragma once

#include <functional>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// A pooled tracer. It flies from the gun to what the shot has hit, and hides when it is there or its time is up.
class FireLine : public Component {
 public:
  float flySpeed = 10;    // metres a second
  float lifeTime = 0.1f;  // seconds
  float tailStart = 7;    // metres from the gun, where the streak begins

  // Shows it. `arrived` runs once, at the end of the flight.
  void Init(Vec3 start, Vec3 end, std::function<void()> arrived);

  void OnFrame() override;

 private:
  void OnEnd();

  Vec3 endPos;
  Vec3 dir;
  float flownSeconds = 0;
  bool canStart = false;
  std::function<void()> arrivedCallback;

  DESCRIBE(FireLine, (Component), flySpeed, lifeTime, tailStart)
};
