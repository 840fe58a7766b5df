#pragma once

#include "engine/base/Vector.h"

// Helps to aim carefully through a scope: near where a stroke begins, the view turns less than further on. It depends
// on the way alone. So a quick stroke turns the view as far as a slow one, and a finger that goes back brings the view
// back.
class FineAim {
 public:
  // A finger comes down.
  void Begin() { way = {}; }
  // What a drag counts for, both in units of movement.
  Vec2 Eased(Vec2 direction);

 private:
  Vec2 way;  // since the stroke began
  double movedAt = 0;
};
