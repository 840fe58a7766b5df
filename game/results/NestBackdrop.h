#pragma once

#include "engine/scene/Component.h"

// Beside a window's behaviour: while the window is on show, the district stands behind it as seen from the nest, up to
// the skyline. A mission's own last picture is a close look at the ground, which out of focus could be anywhere.
class NestBackdrop : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Ref<SceneObject> view;
};
