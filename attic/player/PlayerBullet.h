#pragma once

#include <functional>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class TrailRenderer;

// A bullet with a growing trail that takes the same time for any way. The game's own tracers are `FireLine`s.
class PlayerBullet : public Component {
 public:
  Ref<TrailRenderer> trail;
  // In seconds of the way.
  float trailTimeMin = 0.01f;
  float trailTimeMax = 0.1f;
  float trailTimeSpeed = 1;
  float moveTime = 0.3f;
  float offsetTime = 0.01f;  // it flies on so much longer

  // Shows it. It has hidden itself when it calls back.
  void Init(Vec3 start, Vec3 end, std::function<void()> arrived);
  void OnStep() override;

 private:
  bool CheckArrived();

  std::function<void()> arriveCallback;
  Vec3 velocity;
  float timer = 0;
  bool isMove = false;

  DESCRIBE(PlayerBullet, (Component), trail, trailTimeMin, trailTimeMax, trailTimeSpeed, moveTime, offsetTime)
};
