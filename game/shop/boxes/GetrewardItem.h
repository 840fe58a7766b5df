#pragma once

#include <vector>

#include "game/progression/luck/ItemSnatch.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of `SupplyBoxOpenPanel`: what has come out of a box, or of ten.
struct GetrewardItem : ActionItemBase {
  std::vector<ItemSnatch> ItemList;
  bool isten = false;
  GetTreasureType type = GetTreasureType::普通夺宝;
};
