#pragma once

#include "engine/base/Vector.h"

// Blackens ground and walls around a burst, as far as `reach` metres. It stays for as long as the mission.
void LeaveSoot(Vec3 burst, float reach);
