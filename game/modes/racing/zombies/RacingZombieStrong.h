#pragma once

#include "game/modes/racing/zombies/RacingZombieCtrl.h"

// He stands where he is put.
class RacingZombieStrong : public RacingZombieCtrl {
 public:
  RacingZombieStrong() : RacingZombieCtrl(RacingZombiesType::Strong) {}

  void DoIdle(float /*dt*/) override {}

  DESCRIBE(RacingZombieStrong, (RacingZombieCtrl))
};
