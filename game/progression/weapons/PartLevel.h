#pragma once

#include "game/progression/weapons/WeaponProperty.h"

// One step of a part from a level to the next: what it adds to the weapon's stats, and what it costs.
struct PartLevel : WeaponProperty {
  float coinCost = 0;
  float diamCost = 0;
  float tokenCost = 0;
  float waitTime = 0;  // minutes, as the table has them
  float accCost = 0;   // diamonds that end the wait
};
