#pragma once

// What the surfaces of a district are made of: one list for the shaders, which draw it, and for the game.
namespace made {

#include "content/shaders/include/Made.glsl"

inline int Of(float alpha) { return static_cast<int>((1 - alpha) / kMadeStep + 0.5f); }

}  // namespace made
