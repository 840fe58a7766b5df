#pragma once

#include "game/core/GameSound.h"
#include "game/npc/NpcController.h"
#include "game/progression/modes/RacingZombiesType.h"

// One of the dead who walk the road.
class RacingZombieCtrl : public NpcController {
 public:
  RacingZombiesType type = RacingZombiesType::Normal;
  bool apply = true;          // else it never shows
  bool immuneCarHit = false;  // it runs after the car, or clings to it

  void Recycle();
  void AvoidObstacle() { Object().Turn(Quat::Euler({0, 180, 0})); }
  GameSound GetHitedSoundIndex() const { return GameSound::ZombieHited_1; }

  DESCRIBE(RacingZombieCtrl, (NpcController), apply)
};
