#pragma once

#include "engine/base/Enum.h"

// What the player carries in a mission.
NAMED_ENUM(FightMode, Gun, Photo);
