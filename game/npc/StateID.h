#pragma once

#include "engine/base/Enum.h"

// What a person is doing. Up to Jump, and Idle_2, these are also the hundreds of an animation id: "305" is an attack.
NAMED_ENUM(StateID, None, Idle, Walk, Attack, Hurt, Die, Special, Climb, Run, Drop, Jump, Seek, Wait, StrikeBack, Aim,
           Skill, Idle_2 = 21);
