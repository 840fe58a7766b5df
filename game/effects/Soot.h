#pragma once

#include "engine/base/Vector.h"

// Blackens ground and walls around a burst, as far as `reach` metres. It goes with the mission, and sooner after many
// bursts.
void LeaveSoot(Vec3 burst, float reach);
