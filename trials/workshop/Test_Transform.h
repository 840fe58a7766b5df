#pragma once

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/npc/DieDir.h"

// Tells to which of his sides a bullet would throw a figure.
class Test_Transform : public Component {
 public:
  Ref<SceneObject> role;
  Ref<SceneObject> bullet;
  DieDir dieDir = DieDir::Forward;

  void Test() {
    const Vec3 shot = bullet->Forward();
    const float ahead = Dot(role->Forward(), shot);
    const float right = Dot(role->Right(), shot);
    // Of equals, the later.
    dieDir =
        std::max(
            {std::pair(ahead, DieDir::Forward), {-ahead, DieDir::Back}, {-right, DieDir::Left}, {right, DieDir::Right}})
            .second;
    Log::Info("DieDir: {0}", dieDir);
  }

  DESCRIBE(Test_Transform, (Component), role, bullet, Test)
};
