#pragma once

#include <cstdint>
#include <functional>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

// Follows the finger that turns a camera: the first that lands on the scene, not on a control. The mouse is a finger
// while its button is held.
class FingerTouchController : public Component {
 public:
  static constexpr float kRate = 20;  // pixels for one unit of movement

  // Each may be empty. `move` gets the frame's movement in units: right and up.
  struct Callbacks {
    std::function<void()> begin;
    std::function<void(Vec2 direction)> move;
    std::function<void()> end;
  };

  void Init(Callbacks newCallbacks) { callbacks = std::move(newCallbacks); }

  void OnFrame() override { Control(); }
  // Reports this frame's drag, once. A camera calls it before it turns, so that the drag is in the frame's picture
  // whichever hook runs first.
  void Control();

 private:
  static constexpr int kNoFinger = -1;

  void FindFinger();
  void FollowFinger();

  Callbacks callbacks;
  int bgTouchID = kNoFinger;
  std::int64_t controlledFrame = -1;
};
