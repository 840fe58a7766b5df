#pragma once

#include "engine/base/Enum.h"

// Of the boards of target practice. Each has a sign of its own too: a square, a triangle, a ring.
NAMED_ENUM(BoardColor, Gray, Green, Red);
