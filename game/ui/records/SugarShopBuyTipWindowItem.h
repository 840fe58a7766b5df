#pragma once

#include "game/ui/records/ActionItemBase.h"

struct SugarShopEntity;

// The argument of the candy shop's question, and of its choice of a piece.
struct SugarShopBuyTipWindowItem : ActionItemBase {
  explicit SugarShopBuyTipWindowItem(const SugarShopEntity& row) : entity(&row) {}

  const SugarShopEntity* entity;
};
