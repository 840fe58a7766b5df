#pragma once

#include "engine/base/Enum.h"

// The kind of a gun, as the Weapon and Mission tables name it.
NAMED_ENUM(WeaponClassify, Sniper, Rpg, Sling, Camera, Shotgun, Rifle, Pistol);
