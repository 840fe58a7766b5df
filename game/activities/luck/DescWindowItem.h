/*
 * Carries one prize, held by value, from whoever opens DescWindow to it.
 */
#pragma once

#include "game/progression/luck/ItemSnatch.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of DescWindow.
struct DescWindowItem : ActionItemBase {
  explicit DescWindowItem(ItemSnatch prize) : Item(std::move(prize)) {}

  ItemSnatch Item;
};
