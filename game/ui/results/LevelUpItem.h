#pragma once

#include "game/ui/ActionItemBase.h"

// The argument of LevelUpPanel.
struct LevelUpItem : ActionItemBase {
  int level = 0;  // the new one
};
