#pragma once

#include <string_view>

#include "engine/base/Vector.h"

// Plays an explosion of the Effect table. Through a scope it is a small and short one: whoever looks so closely wants
// to see what became of him.
void PlayBurst(std::string_view effectId, Vec3 place, float scale);
