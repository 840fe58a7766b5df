#pragma once

#include "engine/base/Enum.h"

// The season in which a weapon is on offer.
NAMED_ENUM(Festival, Normal, Halloween, Christmas);
