#pragma once

#include "game/ui/records/ActionItemBase.h"

// Argument of `AgentSuccessWindow` after a run on the endless road.
struct EndlessRaceItem : ActionItemBase {
  int score = 0;
  int maxDis = 0;  // a thousand make a mile
  int tokens = 0;  // the window grants them
};
