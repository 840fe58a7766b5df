#pragma property _Color 1 1 1 1
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform vec4 _Color;

void main() { result = texture(picture, uv) * _Color; }
#endif
