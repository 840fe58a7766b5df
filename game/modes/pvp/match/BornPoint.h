#pragma once

#include "engine/scene/Component.h"

// On a place where the opponent of a solo match may stand: by how many degrees he turns to each side as he looks
// around. The range must not reach across north, yaw 0.
class BornPoint : public Component {
 public:
  static constexpr float kAllRound = 180;

  float eulerAnglesLeft = kAllRound;
  float eulerAnglesRight = kAllRound;

  DESCRIBE(BornPoint, (Component), eulerAnglesLeft, eulerAnglesRight)
};
