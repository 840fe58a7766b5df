#pragma once

#include "engine/base/Enum.h"

// The values are the ids of the AgentNpc table.
NAMED_ENUM(NpcType, None, Normal, Rifle, Pistol, Sniper, Bomb, Melee, RPG, Boss, Teammate);
