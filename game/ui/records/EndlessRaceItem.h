#pragma once

#include "game/ui/records/ActionItemBase.h"

// Argument of `AgentSuccessWindow` after a run on the endless road.
struct EndlessRaceItem : ActionItemBase {
  int score = 0;
  int maxDis = 0;     // metres
  int bestScore = 0;  // of all runs up to this one, like the distance
  int bestDis = 0;
  int tokens = 0;
};
