#pragma once

#include "engine/base/Enum.h"

// The victim's own axis that points most nearly along the shot: Forward for one who is shot from behind.
NAMED_ENUM(DieDir, Forward, Back, Left, Right);
