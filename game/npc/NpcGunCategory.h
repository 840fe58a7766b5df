/*
 * The kinds of gun, which choose a shot's sound and loudness.
 */
#pragma once

#include "engine/base/Enum.h"

NAMED_ENUM(NpcGunCategory, Rifle, Pistol, Sniper);
