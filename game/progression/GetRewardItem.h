#pragma once

#include <string>

#include "game/progression/GetRewardType.h"

// One reward: a parsed reward code, and one line of the reward popups.
struct GetRewardItem {
  GetRewardType getRewardType = GetRewardType::Item;
  std::string id;
  int getCount = 0;
  int level = 0;  // props only

  bool operator==(const GetRewardItem&) const = default;
};
