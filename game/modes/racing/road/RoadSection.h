#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

// A stretch of a piece of road, which takes one of several looks: the same piece comes every five seconds, and must not
// be recognised. A track has looks that it prefers; among these the place decides, so it looks the same at each try.
class RoadSection : public Component {
 public:
  std::vector<Ref<SceneObject>> looks;  // templates; one that is named twice comes twice as often

  void OnCreate() override;

  DESCRIBE(RoadSection, (Component), looks)
};
