#pragma once

#include "engine/base/Describe.h"

// The heat of a gatling. Each shot adds to it; at full heat the gun locks for a moment, and then stays silent until it
// has cooled down to the limit.
class GatlingHeat {
 public:
  float shotEnergy = 5;
  float reduceEnergy = 10;    // a second, while it doesn't fire
  float overheatEnergy = 20;  // a second, while it is overheated
  float maxEnergy = 100;
  float maxEnergyDuration = 1;  // seconds of the lock
  float limitEnergy = 50;

  float Share() const { return curEnergy / maxEnergy; }
  bool OverHeat() const { return overHeat; }

  void AddShot() { curEnergy += shotEnergy; }
  // Once a frame, after its shot.
  void Update(float seconds, bool firing);

 private:
  float curEnergy = 0;
  bool overHeat = false;
  bool maxEnergyState = false;  // locked
  float maxEnergyTimer = 0;

  DESCRIBE(GatlingHeat, (), shotEnergy, reduceEnergy, overheatEnergy, maxEnergy, maxEnergyDuration, limitEnergy)
};
