#pragma once

#include "engine/scene/SceneObject.h"

// Knows what a scene can do without on a weak device.
class ScenePerformanceController : public Component {
 public:
  inline static Ref<ScenePerformanceController> Instance;

  Ref<SceneObject> baseObjs;
  Ref<SceneObject> extralObjs;

  // At the lowest picture quality, destroys `extralObjs`.
  void Init();

  void OnCreate() override { Instance = this; }

  DESCRIBE(ScenePerformanceController, (Component), baseObjs, extralObjs)
};
