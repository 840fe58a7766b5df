#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/progression/GetRewardItem.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of the reward popups. What it lists has been granted already.
struct GetRewardWindowItem : ActionItemBase {
  std::vector<GetRewardItem> listGetRewardItems;
  std::function<void()> closeAction;
  std::string descString;
  bool fullpowerShow = false;
  bool isBrief = false;  // closes by itself, once it could be read
};
