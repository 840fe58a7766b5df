#pragma once

#include "engine/base/Enum.h"

// The names are part of preference keys and of the leaderboards' names.
NAMED_ENUM(PvpMode, None = -1, Solo, Multi);
