#pragma once

#include <functional>
#include <string>

#include "game/ui/records/ActionItemBase.h"

// The argument of BlueWeaponRecomWindow.
struct recomWeaponbase : ActionItemBase {
  std::string id;                  // of the weapon that it recommends
  std::function<void()> declined;  // closed without a purchase
};
