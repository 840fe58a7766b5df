#pragma once

#include "engine/base/Enum.h"

// Where a blow met a person. Egg is the groin.
NAMED_ENUM(HitPos, None, Body, Head, Hips, LeftArm, RightArm, LeftLeg, RightLeg, Neck, Egg);
