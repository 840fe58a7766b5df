#pragma once

#include "engine/base/Enum.h"

// The parts of a body that the X-ray view can open. Egg is the groin.
NAMED_ENUM(HitArea, None, Head, Neck, Chest, Belly, Egg);
