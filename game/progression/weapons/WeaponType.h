#pragma once

#include "engine/base/Enum.h"

// The tab of the arsenal in which a weapon stands: the hundreds of its id.
NAMED_ENUM(WeaponType, Sniper = 1, Special);
