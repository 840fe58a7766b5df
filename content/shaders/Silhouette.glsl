// One colour: for the masks of outlines and, without any colour buffer, for shadow maps.
#pragma twoSided
#pragma property _Color 1 1 1 1
#include "include/View.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

void main() { gl_Position = WorldToClip(vec4(position, 1.0) * Placement()); }
#endif

#ifdef FRAGMENT
uniform vec4 _Color;
out vec4 result;

void main() { result = _Color; }
#endif
