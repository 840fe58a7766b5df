#pragma once

#include "engine/base/Enum.h"

// A currency or countable item. Its name is the key of its saved count and the id of its row in the Item table.
// Power is stamina, Ticket enters PVP, Token is the medal currency.
NAMED_ENUM(ItemType, None, Diamond, Coin, Power, Ticket, Token, AirdropBox, LuxuryBox, Candy);
