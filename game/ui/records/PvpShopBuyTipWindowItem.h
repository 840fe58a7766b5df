#pragma once

#include <functional>
#include <string>

#include "game/ui/records/ActionItemBase.h"

// The argument of the token shop's question.
struct PvpShopBuyTipWindowItem : ActionItemBase {
  std::string infoStr;
  std::string itemStr;
  std::string code;  // of the goods
  std::function<void()> yesAction;
};
