#pragma once

#include "engine/base/Describe.h"
#include "engine/base/Scalar.h"

// The limits of an angle, in degrees.
struct Range {
  float min = 0;
  float max = 0;

  float Clamped(float angle) const { return Clamp(angle, min, max); }
  Range ShiftedBy(float angle) const { return {min + angle, max + angle}; }

  DESCRIBE(Range, (), min, max)
};
