#pragma once

#include "engine/base/Enum.h"

// What a reward code grants: the code's first field.
NAMED_ENUM(GetRewardType, Item = 1, Weapon, Equipment, LiBao, Level, Car, Other, Prop, Plug, HomeItem, Role);
