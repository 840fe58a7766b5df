#pragma once

#include "engine/base/Enum.h"

// Whether the player keeps his place for the whole mission.
NAMED_ENUM(PlayerMode, Static, Move);
