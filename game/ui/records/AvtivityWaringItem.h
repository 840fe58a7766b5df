#pragma once

#include "game/ui/records/ActionItemBase.h"

// Argument of the window that warns of an agent region for which the player is too weak.
struct AvtivityWaringItem : ActionItemBase {
  int StartGameIndex = 1;  // the region
};
