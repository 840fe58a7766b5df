#pragma once

#include <string>

#include "engine/base/Math.h"

class NpcController;

// How a participant passes the time until he has found somebody: he rises and turns a little to one side, rests, mostly
// behind his cover, and rises again.
class LookAround {
 public:
  std::string guardAnim = "103";  // how he stands there
  bool alwaysHides = false;       // while he rests
  // Of his local yaw, which runs from 0 to 360.
  float minYaw = -kInfinity;
  float maxYaw = kInfinity;

  // Begins with a rest, or with a look.
  void Rest(NpcController& npc);
  void Rise(NpcController& npc);
  bool IsUp() const { return isTurning; }
  // While he doesn't dare to rise he rests on. Says whether it is time to go elsewhere: he has looked to one side, or
  // has not dared.
  bool Step(NpcController& npc, float dt, bool dares);

 private:
  void Turn(NpcController& npc, float dt) const;

  bool isTurning = false;
  bool turnsRight = false;
  float secondsLeft = 0;
};
