#pragma blend additive
#pragma twoSided
#include "include/Flat.glsl"

#ifdef FRAGMENT
void main() { result = vec4(FlatColor().rgb * (1.0 - fog), 0.0); }
#endif
