#include "include/Flat.glsl"

#ifdef FRAGMENT
void main() { result = vec4(Fogged(FlatColor()).rgb, 1.0); }
#endif
