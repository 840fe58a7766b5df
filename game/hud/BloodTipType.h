#pragma once

#include "engine/base/Enum.h"

// The kinds of health bar. A `Normal` one shows only for a moment; that of an `NPC` has a number, warns as it empties
// and shrinks with the distance.
NAMED_ENUM(BloodTipType, Normal, Boss, NPC, Pvp);
