#pragma once

#include "engine/base/Math.h"

class NpcController;

// How a participant passes the time until he has found somebody: he rises and turns a little to one side, rests, mostly
// behind his cover, and rises again.
class LookAround {
 public:
  // Of his local yaw, which runs from 0 to 360.
  float minYaw = -kInfinity;
  float maxYaw = kInfinity;

  // Begins with a rest, or with a look.
  void Rest(NpcController& npc);
  void Rise(NpcController& npc);
  bool IsUp() const { return isTurning; }
  // Says whether he has just looked to one side.
  bool Step(NpcController& npc, float dt);

 private:
  void Turn(NpcController& npc, float dt) const;

  bool isTurning = false;
  bool turnsRight = false;
  float secondsLeft = 0;
};
