#pragma once

#include <functional>

#include "game/progression/ItemType.h"
#include "game/ui/records/ActionItemBase.h"

struct NewShopEntity;

// The argument of the shortage window.
struct LackItemBase : ActionItemBase {
  ItemType type = ItemType::None;
  int value = 0;  // how much is missing
  // Coins and diamonds only: the smallest pack that covers the gap, and the next larger one.
  const NewShopEntity* littleEntity = nullptr;
  const NewShopEntity* MoreEntity = nullptr;
  std::function<void()> yesCallback;  // run once the player has obtained the item
};
