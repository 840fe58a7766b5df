#pragma once

#include <string>

#include "game/progression/armour/EquipTypes.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of the preview of a suit.
struct EquipmentWindowItem : ActionItemBase {
  static constexpr int kNoSuit = -1;

  EquipmentList SuitLsit;
  std::string url;  // a picture to show in the figure's place
  std::string id;
  int suit = kNoSuit;  // as the table's column `Series`
};
