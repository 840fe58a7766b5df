#pragma once

#include "game/player/cameras/touch/TouchController.h"

// Follows a drag with the mouse that begins on the scene, and the wheel. The game's own cameras don't need it: to them
// the mouse is a finger.
class MouseTouchController : public TouchController {
 public:
  static constexpr float kUnitsPerPixel = 0.1f;
  static constexpr float kUnitsPerNotch = 0.1f;

  void OnFrame() override;

 private:
  bool mousePressStatus = false;

  DESCRIBE(MouseTouchController, (Component))
};
