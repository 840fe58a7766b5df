/*
 * Selects a shop tab by its index, the recommended one by default.
 */
#pragma once

#include "game/ui/records/ActionItemBase.h"

struct ShopPanelItem : ActionItemBase {
  // The tabs.
  static constexpr int kRecommended = 0;
  static constexpr int kGifts = 2;

  int selectIndex = kRecommended;
};
