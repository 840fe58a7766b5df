#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

// The argument of the window that offers a GPS during a mission.
struct LackGpsBase : ActionItemBase {
  std::function<void()> closeAction;  // run however the window closes; may be empty
};
