// Lit at its corners: smoke fills the screen in many layers, and none of them has detail that light could show.
#pragma blend alpha
#pragma twoSided
#include "include/Flying.glsl"
