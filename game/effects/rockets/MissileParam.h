#pragma once

#include "engine/base/Describe.h"

// How a rocket flies, and how far the blast of the player's reaches. Metres and seconds.
struct MissileParam {
  float maxVelocity = 35;
  float acceleratedVeocity = 200;
  float rotateSpeed = 3;      // how eagerly it turns to its target
  float lockDis = 5;          // from this near it heads straight for it
  float awayDuration = 0.1f;  // it flies straight on for so long at first
  float damageRadius = 10;
  float panicRadius = 100;
  float lifeTime = 10;

  // With what the cards of a run add.
  float GetRealDmgRadius() const;

  DESCRIBE(MissileParam, (), maxVelocity, acceleratedVeocity, rotateSpeed, lockDis, awayDuration, damageRadius,
           panicRadius, lifeTime)
};
