// The common part of the shaders that draw edges.
#pragma property _EdgeOnly 0
#pragma property _EdgeColor 0 0 0 1
#pragma property _BackgroundColor 1 1 1 1
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _EdgeOnly;
uniform vec4 _EdgeColor;
uniform vec4 _BackgroundColor;

vec4 WithEdge(float edge) { return mix(mix(texture(picture, uv), _BackgroundColor, _EdgeOnly), _EdgeColor, edge); }
#endif
