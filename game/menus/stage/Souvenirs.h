#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"

// What the player has brought home from the campaign. Its children are named after missions, the latest first: the
// first ones whose mission is won stand at the places, and the others are put away. Without places, each has its own.
class Souvenirs : public Component {
 public:
  std::vector<Vec3> places;

  void OnEnable() override;

 private:
  DESCRIBE(Souvenirs, (Component), places)
};
