#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"

class TrailRenderer;

// The streak of a person's shot. It belongs to the pool, and is free there while its object is inactive. Every flight
// takes the same time, however far it goes.
class NpcBullet : public Component {
 public:
  float moveTime = 0.3f;
  float offsetTime = 0.01f;  // it flies on for so long before it counts as arrived
  Ref<TrailRenderer> trail;

  // Activates it and sends it off.
  void Init(Vec3 start, Vec3 end, std::function<void()> onArrival);
  void OnFrame() override;

 private:
  bool isMove = false;
  Vec3 velocity;
  float timer = 0;
  std::function<void()> arriveCallback;

  DESCRIBE(NpcBullet, (Component), moveTime, offsetTime, trail)
};
