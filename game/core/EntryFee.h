#pragma once

#include "game/progression/ItemType.h"

// What the player has paid to enter a mission: stamina, or a ticket.
struct EntryFee {
  ItemType type = ItemType::None;
  int amount = 0;
};
