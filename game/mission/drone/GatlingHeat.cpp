/*
 * Cools the gun, then moves it between ready, locked at full heat, and silent until it has cooled
 * to the limit.
 */
#include "game/mission/drone/GatlingHeat.h"

#include <algorithm>

void GatlingHeat::Update(float seconds, bool firing) {
  if ((!firing || overHeat) && !maxEnergyState) curEnergy -= seconds * (overHeat ? overheatEnergy : reduceEnergy);
  curEnergy = std::clamp(curEnergy, 0.0f, maxEnergy);

  // The clamp above puts an overshooting shot exactly on `maxEnergy`, so comparing for equality
  // works.
  if (!overHeat && curEnergy == maxEnergy) {
    overHeat = maxEnergyState = true;
    maxEnergyTimer = 0;
  } else if (maxEnergyState) {
    maxEnergyTimer += seconds;
    maxEnergyState = maxEnergyTimer < maxEnergyDuration;
  } else if (curEnergy <= limitEnergy) {
    overHeat = false;
  }
}
