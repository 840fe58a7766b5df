#pragma once

#include <string>

#include "engine/base/Math.h"
#include "game/progression/ItemType.h"

// A reward's icon that waits to fly to its counter in the status bar.
struct RewardShowItem {
  int num = 0;
  Vec2 startPos;  // in the reward window
  ItemType itemtype{};
  std::string url;
};
