#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

// Now and then one player of each team has a temper of his own, in place of the timings of his level.
struct AIEvolution {
  struct Attribute {
    float seekDurationMin = 0;
    float seekDurationMax = 0;
    float reSeekDurationMin = 0;
    float reSeekDurationMax = 0;
    float atkInterval = 0;
    int strikeBackOdds = 0;
    float strikeBackInterval = 0;
    std::string weapons;  // not read

    DESCRIBE(Attribute, (), seekDurationMin, seekDurationMax, reSeekDurationMin, reSeekDurationMax, atkInterval,
             strikeBackOdds, strikeBackInterval, weapons)
  };

  int alliedOdds = 0;  // in per cent
  int enemyOdds = 0;
  std::vector<Attribute> attributeList;

  DESCRIBE(AIEvolution, (), alliedOdds, enemyOdds, attributeList)
};
