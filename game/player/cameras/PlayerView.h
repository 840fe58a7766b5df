#pragma once

#include "engine/base/Enum.h"

// Whether a walking player sees through his eyes, or himself from behind.
NAMED_ENUM(PlayerView, First, Third);
