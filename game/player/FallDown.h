#pragma once

#include "engine/base/Vector.h"

class PlayerController;

// Whoever is shot in a mission turns to him who did it, and drops to the ground with his rifle beside him. There he
// lies, with the place still before his eyes. A nest needs no floor for that: it gets one. `towardsShooter` may be
// zero.
void FallDown(PlayerController& player, Vec3 towardsShooter);
