#pragma once

#include "engine/base/Enum.h"

// In order of strength. Mission events carry these names as their parameter.
NAMED_ENUM(PanicLevel, None, Level_1, Level_2, Level_3);
