#pragma once

#include <functional>
#include <string>

#include "game/ui/records/ActionItemBase.h"

// The argument of `WeaponTipPanel`.
struct WeaponTipWindowItem : ActionItemBase {
  std::function<void()> yesAction;  // starts the mission all the same; may be empty
  std::string classify;
};
