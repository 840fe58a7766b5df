#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

// What `CountryWindow` may be opened with.
struct CountryWindowItem : ActionItemBase {
  std::function<void()> closeAction;  // runs once, however the window closes
};
