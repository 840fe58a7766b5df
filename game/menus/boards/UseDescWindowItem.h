#pragma once

#include "game/progression/modes/Player.h"
#include "game/ui/records/ActionItemBase.h"

// The argument of UserDetailWindow.
struct UseDescWindowItem : ActionItemBase {
  UseDescWindowItem(Player player, RankMode mode) : player(std::move(player)), mode(mode) {}

  Player player;
  RankMode mode;  // the board that he stands on
};
