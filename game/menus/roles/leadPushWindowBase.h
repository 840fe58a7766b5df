#pragma once

#include <string>

#include "game/ui/records/ActionItemBase.h"

// The argument of LeadPushWindow.
struct leadPushWindowBase : ActionItemBase {
  std::string id;  // of a lead whom the player lacks
};
