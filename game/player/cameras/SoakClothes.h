#pragma once

#include "engine/scene/Component.h"

class KillVictim;

// Blood spreads on his clothes, about the bullet's way through him.
Routine SoakClothes(const KillVictim& victim);
