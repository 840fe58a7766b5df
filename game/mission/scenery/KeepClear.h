#pragma once

#include "engine/scene/Component.h"

// In a level: none of the district's traffic and people comes this near its object. On a lane, it closes the lane.
class KeepClear : public Component {
 public:
  float radius = 3;

  DESCRIBE(KeepClear, (Component), radius)
};
