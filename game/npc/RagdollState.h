#pragma once

#include "engine/base/Enum.h"

// Who moves a body: the physics, or its animator.
NAMED_ENUM(RagdollState, Ragdolled, Animated);
