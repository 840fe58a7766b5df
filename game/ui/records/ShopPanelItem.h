#pragma once

#include "game/ui/records/ActionItemBase.h"

struct ShopPanelItem : ActionItemBase {
  int selectIndex = 0;  // the tab
};
