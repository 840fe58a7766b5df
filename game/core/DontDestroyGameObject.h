#pragma once

#include "engine/scene/Component.h"

// Lets its object, and all below it, outlive the scene.
class DontDestroyGameObject : public Component {
 public:
  void OnCreate() override;
};
