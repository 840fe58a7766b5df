#pragma once

#include <vector>

#include "engine/scene/Component.h"

// On a point of an arena: how one who begins there looks about him, in degrees, and where he goes from there.
class BornPoint : public Component {
 public:
  static constexpr float kAllRound = 180;

  // How far the opponent of a solo match turns to each side. The range must not reach across yaw 0.
  float eulerAnglesLeft = kAllRound;
  float eulerAnglesRight = kAllRound;
  float viewPitch = 0;         // of the player's first look
  Ref<SceneObject> nextCover;  // few steps away: who waits between two shots waits there
  // The player begins a life of a team match where there are some: from there he sees his mates at work on them.
  std::vector<Ref<SceneObject>> matesPoints;

  DESCRIBE(BornPoint, (Component), eulerAnglesLeft, eulerAnglesRight, viewPitch, nextCover, matesPoints)
};
