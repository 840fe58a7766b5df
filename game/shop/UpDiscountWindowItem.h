#pragma once

#include "game/player/ComponentCategory.h"
#include "game/ui/ActionItemBase.h"

// What `UpDiscountWindow` is opened with: the part whose upgrade it offers.
struct UpDiscountWindowItem : ActionItemBase {
  ComponentCategory updiscountCategory = ComponentCategory::none;
};
