#pragma once

#include "engine/scene/SceneObject.h"
#include "game/progression/modes/PvpCamp.h"

// Whoever takes part in a team match: the player, or one who is played by the game.
class IPvpPlayer {
 public:
  virtual ~IPvpPlayer() = default;

  Ref<SceneObject> CurBornPoint;  // which the match has given him

  virtual SceneObject& CurTransform() const = 0;
  virtual PvpCamp CurCamp() const = 0;
  virtual bool IsAlive() const = 0;
  // He stands on his new point, whole again, and goes back into the fight.
  virtual void Relive() = 0;
};
