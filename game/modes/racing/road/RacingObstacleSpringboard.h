#pragma once

#include "engine/base/Curve.h"
#include "game/modes/racing/road/RacingObstacleCtrl.h"

// A ramp, or a speed strip, whose jump stays on the road. The car that touches its trigger flies along these curves,
// which run in seconds.
class RacingObstacleSpringboard : public RacingObstacleCtrl {
 public:
  Curve JumpCuver;  // the height, in units of five metres; its last key ends the jump
  Curve RiseCuver;  // the pitch, in units of `JumpAngle`
  float JumpAngle = 0;
  int LandingIndex = 2;  // the key of `JumpCuver` at which the wheels meet the road

  void CollideWithCar() override {}

  DESCRIBE(RacingObstacleSpringboard, (RacingObstacleCtrl), JumpCuver, RiseCuver, JumpAngle, LandingIndex)
};
