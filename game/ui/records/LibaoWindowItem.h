#pragma once

#include "game/ui/records/ActionItemBase.h"

struct ShopEntity;

// Argument of the gift-pack windows.
struct LibaoWindowItem : ActionItemBase {
  const ShopEntity* shopEntity = nullptr;
};
