#pragma once

#include <string>

#include "engine/base/Enum.h"

// The bones that every human skeleton has, by the numbers that tables and templates use.
NAMED_ENUM(HumanBone, Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot, Spine, Chest,
           Neck, Head, LeftShoulder, RightShoulder, LeftUpperArm, RightUpperArm, LeftLowerArm, RightLowerArm, LeftHand,
           RightHand, LeftToes, RightToes);

// The name of its node in a model: "left_upper_leg". Empty for a number that is no bone.
std::string NodeNameOf(HumanBone bone);
