#pragma once

#include <functional>

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

// Tells a camera of the drags that turn it.
class TouchController : public Component {
 public:
  // Each may be empty.
  struct Callbacks {
    std::function<void()> begin;
    std::function<void(Vec2 direction)> move;  // the frame's movement in units: right and up
    std::function<void()> end;
    std::function<void(float distance)> scale;  // by a mouse's wheel
  };

  void Init(Callbacks newCallbacks) { callbacks = std::move(newCallbacks); }

 protected:
  Callbacks callbacks;
};
