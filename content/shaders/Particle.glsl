#pragma blend premultiplied
#pragma twoSided
#include "include/Flat.glsl"

#ifdef FRAGMENT
void main() { result = Fogged(FlatColor()); }
#endif
