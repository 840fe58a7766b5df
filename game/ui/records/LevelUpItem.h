#pragma once

#include "game/ui/records/ActionItemBase.h"

// The argument of LevelUpPanel.
struct LevelUpItem : ActionItemBase {
  int level = 0;  // the new one
};
