#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class KillVictim;
class NpcController;

// Blood spreads on his clothes, about the bullet's way through him. `sight`: from the camera to him.
Routine SoakClothes(const KillVictim& victim, Vec3 sight);
// Likewise of who has fallen far or was struck by something heavy: from where he lies on it.
Routine SoakClothes(const NpcController& fallen, Vec3 sight);
