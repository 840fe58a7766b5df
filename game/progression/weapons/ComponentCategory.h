#pragma once

#include "engine/base/Enum.h"

// The parts of a weapon. The names are used in the WeaponUpgrade table and in the saved record.
NAMED_ENUM(ComponentCategory, muffler, muzzle, ammo, body, grip, scope, clip, none);
