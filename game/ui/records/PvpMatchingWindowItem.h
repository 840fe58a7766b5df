#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

// The argument of PvpMatchingWindow.
struct PvpMatchingWindowItem : ActionItemBase {
  std::function<void()> timeAction;  // asks for the opponents, once the window has waited its while
};
