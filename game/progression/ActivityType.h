#pragma once

#include "engine/base/Enum.h"

// The special modes, in the order of the Activity table.
NAMED_ENUM(ActivityType, None = -1, ShootRange, Agent, AgentLoop, Racing);
