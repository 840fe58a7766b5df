#pragma once

#include "engine/scene/Component.h"

// Fifty metres of road. They take the look that the track's journey has in that place, and what stands there once.
class RoadSection : public Component {
 public:
  void OnCreate() override;

  DESCRIBE(RoadSection, (Component))
};
