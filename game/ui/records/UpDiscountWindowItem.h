#pragma once

#include "game/progression/weapons/ComponentCategory.h"
#include "game/ui/records/ActionItemBase.h"

// What `UpDiscountWindow` is opened with: the part whose upgrade it offers.
struct UpDiscountWindowItem : ActionItemBase {
  ComponentCategory updiscountCategory = ComponentCategory::none;
};
