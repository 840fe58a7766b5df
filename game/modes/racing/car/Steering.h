#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Scalar.h"

// How far a car is turned. It follows the player's input in physics steps, so the rate of pictures has no say.
struct Steering {
  enum class Dir { Forward, Left, Right };

  Dir input = Dir::Forward;
  float offset = 0;  // -1, full left, to 1

  void Step() {
    constexpr float kTurnRate = 3;
    constexpr float kReturnRate = 2;
    offset = Lerp(offset, Wanted(), (input == Dir::Forward ? kReturnRate : kTurnRate) * Clock::kStepLength);
  }

  // The offset that the input leads to.
  float Wanted() const { return input == Dir::Forward ? 0.0f : input == Dir::Left ? -1.0f : 1.0f; }
};
