#pragma once

#include <functional>
#include <string>

#include "game/ui/records/ActionItemBase.h"

struct WeaponWindowItem : ActionItemBase {
  std::string weaponID;
  // The player has bought the weapon or declined it: the offer is not to be made again.
  std::function<void()> settled;
};
