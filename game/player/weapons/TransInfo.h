#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Describe.h"
#include "engine/base/Math.h"

// A pose of the gun before the eye, and how the gun leaves it for the next one.
struct TransInfo {
  Vec3 pos;
  Vec3 rot;                     // degrees
  float waitTime = 0;           // seconds before the movement
  float loopTime = 0;           // of the movement
  float endTime = 0;            // after it
  Curve curve{{0, 0}, {1, 1}};  // the share of the way over the share of `loopTime`

  // The time, 0 to 1, at which the curve has that value; an end of the curve for a value that it never has.
  float GetCurveXbyY(float y) const;

  DESCRIBE(TransInfo, (), pos, rot, waitTime, loopTime, endTime, curve)
};
