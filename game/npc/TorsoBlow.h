#pragma once

#include "game/combat/Blow.h"

class NpcController;

// A blow that lands on a person's torso, as yet without a direction.
Blow TorsoBlow(const NpcController& victim, float damage, float force, HitType type);
