#pragma once

#include "engine/base/Describe.h"

// How a rocket flies. Metres and seconds.
struct MissileParam {
  float maxVelocity = 35;
  float acceleratedVeocity = 200;
  float rotateSpeed = 3;      // how eagerly it turns to its target
  float lockDis = 5;          // from this near it heads straight for it
  float awayDuration = 0.1f;  // it flies straight on for so long at first
  float lifeTime = 10;

  DESCRIBE(MissileParam, (), maxVelocity, acceleratedVeocity, rotateSpeed, lockDis, awayDuration, lifeTime)
};
