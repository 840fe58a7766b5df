#pragma once

#include "engine/scene/Component.h"

// Spins its object.
class RotationController : public Component {
 public:
  // Degrees a second, about the object's own axes.
  float speedX = 20;
  float speedY = 30;
  float speedZ = 40;

  void OnFrame() override;

  DESCRIBE(RotationController, (Component), speedX, speedY, speedZ)
};
