#pragma once

#include "game/ui/records/ActionItemBase.h"

// The argument of LevelUpPanel.
struct LevelUpItem : ActionItemBase {
  explicit LevelUpItem(int level) : level(level) {}

  int level;  // the new one
};
