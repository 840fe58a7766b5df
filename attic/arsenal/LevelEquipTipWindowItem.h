#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

// The argument of `LevelEquipTipWindow`.
struct LevelEquipTipWindowItem : ActionItemBase {
  std::function<void()> StartGame;  // starts the mission all the same; may be empty
};
