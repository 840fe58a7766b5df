// Stains the surface under it, so it has that surface's light and shadow.
#pragma blend multiply
#pragma twoSided
#pragma onSurface
#include "include/Flat.glsl"

#ifdef FRAGMENT
void main() {
  vec4 color = FlatColor() * (1.0 - fog);
  result = vec4(color.rgb + (1.0 - color.a), 1.0);
}
#endif
