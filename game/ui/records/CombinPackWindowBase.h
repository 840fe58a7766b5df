#pragma once

#include <string>

#include "game/ui/records/ActionItemBase.h"

struct CombinPackWindowBase : ActionItemBase {
  std::string giftId;  // a row of the NewShop table
};
