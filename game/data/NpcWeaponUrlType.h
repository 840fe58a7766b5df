#pragma once

#include "engine/base/Enum.h"

// The weapon that a dossier pictures: sniper rifle, rifle, pistol, shotgun.
NAMED_ENUM(NpcWeaponUrlType, None = -1, 狙击枪, 步枪, 手枪, 霰弹枪);
