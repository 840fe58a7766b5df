#pragma once

#include "game/ui/ActionItemBase.h"

struct ShopEntity;

// Argument of the gift-pack windows.
struct LibaoWindowItem : ActionItemBase {
  const ShopEntity* shopEntity = nullptr;
};
