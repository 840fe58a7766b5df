#pragma once

#include "engine/base/Enum.h"

// What the result of an agent run counts.
NAMED_ENUM(AgentStatisticsType, Damage, Kill, HeadKill, PropKill, SpecialWeaponKill, Revive);
