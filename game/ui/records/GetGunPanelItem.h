#pragma once

#include <functional>
#include <string>

#include "game/ui/records/ActionItemBase.h"

struct GetGunPanelItem : ActionItemBase {
  std::string gunID;
  std::function<void()> closeAction;  // may be empty
  bool needChange = false;            // the weapon was owned before: if it is in hand, it cannot be equipped again
};
