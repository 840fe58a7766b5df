#pragma once

#include <array>
#include <string>

#include "engine/base/Math.h"

class NpcController;

// How a participant passes the time until he has found somebody: he turns a little to one side, rests, and turns again.
class LookAround {
 public:
  // Of his local yaw, which runs from 0 to 360.
  float minYaw = -kInfinity;
  float maxYaw = kInfinity;

  explicit LookAround(std::array<std::string, 2> restAnims) : restAnims(std::move(restAnims)) {}

  // Goes on with the rest that he took last.
  void Rest() { isTurning = false; }
  // Begins with a turn.
  void Restart();
  // Says whether he has just looked to one side.
  bool Step(NpcController& npc, float dt);

 private:
  void Turn(NpcController& npc, float dt) const;

  std::array<std::string, 2> restAnims;
  bool isTurning = false;
  bool turnsRight = false;
  float timer = 0;
  float turnSeconds = 0;
  float restSeconds = 0;
};
