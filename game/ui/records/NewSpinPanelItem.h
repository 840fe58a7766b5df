#pragma once

#include "game/ui/records/ActionItemBase.h"

// The argument of `NewSpinPanel`: the mission of the campaign whose wheels it shows.
struct NewSpinPanelItem : ActionItemBase {
  int chapter = 0;
  int level = 0;
};
