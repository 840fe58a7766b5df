#pragma once

#include "engine/scene/SceneObject.h"

// Keeps its object facing another.
class BraskLookAt : public Component {
 public:
  Ref<SceneObject> target;  // when unset, the camera through which the world is seen at the start

  void OnStart() override;
  void OnFrame() override;

  DESCRIBE(BraskLookAt, (Component), target)
};
