/*
 * Carries the tab at which to open, the first by default.
 */
#pragma once

#include "game/ui/ActionItemBase.h"

struct ShopPanelItem : ActionItemBase {
  int selectIndex = 0;  // the tab
};
