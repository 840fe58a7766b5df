#pragma once

#include <cstdint>

#include "game/player/cameras/touch/TouchController.h"

// Follows the finger that turns a camera: the first that lands on the scene, not on a control. The mouse is a finger
// while its button is held.
class FingerTouchController : public TouchController {
 public:
  static constexpr float kRate = 20;  // pixels for one unit of movement

  void OnFrame() override { Control(); }
  // Reports this frame's drag, once. A camera calls it before it turns, so that the drag is in the frame's picture
  // whichever hook runs first.
  void Control();

 private:
  static constexpr int kNoFinger = -1;

  void FindFinger();
  void FollowFinger();

  int bgTouchID = kNoFinger;
  std::int64_t controlledFrame = -1;
};
