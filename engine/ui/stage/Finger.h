#pragma once

#include "engine/ui/objects/Object.h"

namespace ui {

inline constexpr float kTouchSlop = 8;          // controls react this far around themselves
inline constexpr float kSlideOffDistance = 32;  // a finger that leaves a control by more no longer clicks it

// One touch, from coming down to lifting. Points are in the root's units.
struct Finger {
  int id = -1;
  Vec2 start{0, 0};
  Vec2 position{0, 0};
  Vec2 delta{0, 0};
  Ref<Object> target;  // what it came down on; none for the scene
  Ref<Object> owner;   // the slider or list that it drags
  bool mayClick = true;
  bool pressesControl = false;  // the controls around that one stay up

  void Claim(Object& dragged) {
    owner = &dragged;
    mayClick = false;
  }
  EventContext Context() const { return {.target = target.Get(), .touchId = id, .position = position, .delta = delta}; }
};

}  // namespace ui
