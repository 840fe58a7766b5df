#pragma once

#include "game/ui/records/ActionItemBase.h"

// Argument of the choice of a card before a mission.
struct RandomAttWindowItem : ActionItemBase {
  // How the cards come to lie face up. With any other number they stay face down.
  static constexpr int kOpen = 1;
  static constexpr int kAllAtOnce = 2;
  static constexpr int kOneByOne = 3;
  static constexpr int kWhenPicked = 4;

  explicit RandomAttWindowItem(int showAnimType = kOneByOne) : showAnimType(showAnimType) {}

  int showAnimType;
};
