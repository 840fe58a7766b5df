#pragma once

#include "engine/base/Enum.h"

// The names are the ids of the table RacingZombie.
NAMED_ENUM(RacingZombiesType, Normal, Chase, Bomb, Strong);
