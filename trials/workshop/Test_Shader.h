#pragma once

#include <memory>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"

// The X-ray on a figure at rest: it burns open, the skull bursts in slow motion, and it closes again.
class Test_Shader : public Component {
 public:
  Ref<SceneObject> thresholdPoint;  // the middle of the opening
  float thresholdValue = 0.25f;     // its radius
  Curve thresholdCurve{{0, 0}, {1, 1}};
  float thresholdSpeed = 1;

  void ThresholdEditor();

 private:
  Routine Show();
  Routine Burn(float from, float to);

  std::vector<std::shared_ptr<Material>> materials;  // while it runs

  DESCRIBE(Test_Shader, (Component), thresholdPoint, thresholdValue, thresholdCurve, thresholdSpeed, ThresholdEditor)
};
