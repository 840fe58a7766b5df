#pragma once

#include "engine/base/Enum.h"

// In the order in which the workbench unlocks them. Despite their names, no mission reads them.
NAMED_ENUM(HomeSkill, HpUp, SniperReloadTime, SniperClip, SniperFiringInterval, SniperSightShake, PistolRifleReloadTime,
           AimAssist, BulletDrop, WildSpeed, BulletLineHide);
