#pragma once

#include <utility>

#include "engine/base/Event.h"
#include "engine/base/Math.h"

namespace ui {

class Object;

// What can happen to an object. The touches and gestures reach the touched object and all around it.
enum class Trigger {
  Click,
  TouchBegin,
  TouchMove,
  TouchEnd,  // also when the object is hidden or disabled under the finger
  Swipe,     // a move of the only finger on the object
  PinchBegin,
  Pinch,  // `amount`: how much further apart the fingers are than before, as a share of their first distance
  PinchEnd,
  Wheel,  // `amount`: notches, positive towards the player
  HoldBegin,
  Hold,  // each frame
  HoldEnd,
  Changed,      // a slider, a toggle or a list's selection, changed by the player
  Released,     // a slider's grip
  RowClick,     // of a list: `index` and `target` are the row
  Scrolled,     // each step
  ScrollEnded,  // come to rest
  Count
};

struct EventContext {
  Object* sender = nullptr;  // whose handler this is
  Object* target = nullptr;  // what the finger is on
  int touchId = -1;
  Vec2 position{0, 0};  // in the root's units
  Vec2 delta{0, 0};
  float amount = 0;
  int index = -1;
};

// The handlers of one trigger of one object. A handler takes `const EventContext&` or nothing. It is a method with its
// listener, a function with a listener that it ends with, or a function alone, which ends with the object.
class Signal : public Event<const EventContext&> {
 public:
  explicit Signal(Tracked& object) : object(object) {}

  using Event<const EventContext&>::Add;
  using Event<const EventContext&>::Set;

  template <class Function>
  Subscription Add(Function function) {
    return Add(&object, std::move(function));
  }
  // Replaces all handlers: what a window that is shown again, or a row that is reused, wants.
  template <class Function>
  void Set(Function function) {
    Set(&object, std::move(function));
  }

 private:
  Tracked& object;
};

}  // namespace ui
