#pragma once

#include <string>

#include "game/ui/records/ActionItemBase.h"

// The argument of the window of one piece of armour.
struct EqupmentItem : ActionItemBase {
  std::string id;
  bool IsBeWear = false;
  bool Guid = false;  // the guide points at the button that puts it on
};
