#pragma once

#include "engine/ui/objects/Panel.h"

namespace ui {

// Takes an object out of its window and shows it in an overlay, at the same spot of the screen: the one button that a
// guide lets the player press. A stand-in keeps its room meanwhile.
class Lift {
 public:
  void Raise(Object& object, Panel& overlay);  // puts back the one before
  void Follow();                               // each frame, as its window may still be moving into place
  // To its old index and place. If its window has gone meanwhile, it is disposed. Call it before the overlay goes.
  void PutBack();
  Object* Lifted() const { return lifted.Get(); }

 private:
  Ref<Object> lifted;
  Ref<Object> placeholder;
  Ref<Panel> overlay;
  Vec2 spot{0, 0};  // in what it was taken out of
  Placement placement;
  PerAxis<std::optional<float>> pinned;
};

}  // namespace ui
