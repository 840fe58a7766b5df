#pragma once

#include "engine/base/Enum.h"

// The player is always Allied.
NAMED_ENUM(PvpCamp, Enemy, Allied);
