#pragma once

#include "engine/base/Enum.h"

// Where a weapon's model is shown. The name ends that of the model: "Moor_Shop".
NAMED_ENUM(WeaponDisplayPos, Home, Shop, Game, Prop);
