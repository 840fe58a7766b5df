#pragma once

// All of the game's arithmetic: safe for zero vectors, not-a-number and overflow.
#include "engine/base/Color.h"
#include "engine/base/Mat4.h"
#include "engine/base/Quat.h"
#include "engine/base/Scalar.h"
#include "engine/base/Shapes.h"
#include "engine/base/Vector.h"
