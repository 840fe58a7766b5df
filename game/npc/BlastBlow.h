#pragma once

#include "game/combat/Blow.h"

class NpcController;

// The blow of an explosion at `burst`, which throws a person up and away from it.
Blow BlastBlow(const NpcController& victim, Vec3 burst, float damage, float force, HitType type);
