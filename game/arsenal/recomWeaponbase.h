#pragma once

#include <string>

#include "game/ui/ActionItemBase.h"

// The argument of BlueWeaponRecomWindow.
struct recomWeaponbase : ActionItemBase {
  std::string id;  // of the weapon that it recommends
};
