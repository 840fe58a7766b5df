#pragma once

#include "engine/base/Enum.h"

// The currencies of the home base. A name is also a row of the HomeItem table, and part of a reward code.
NAMED_ENUM(HomeItemType, BlackCoin, Friend, Chip, NetCard);
