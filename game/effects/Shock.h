#pragma once

#include "engine/base/Vector.h"

// What a burst does to the place around it, without harming anybody: windows come down, the picture trembles as soon as
// its bang arrives, and soot stays. `reach` is that of the soot, in metres.
void SendShock(Vec3 burst, float reach);
