#pragma once

#include "engine/base/Vector.h"
#include "engine/scene/Component.h"

class KillVictim;

// Blood spreads on his clothes, about the bullet's way through him. `sight`: from the camera to him.
Routine SoakClothes(const KillVictim& victim, Vec3 sight);
