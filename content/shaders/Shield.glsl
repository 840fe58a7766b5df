// A bubble that is clear in the middle and coloured at its rim, also against the brightest wall.
#pragma blend premultiplied
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
void main() {
  float grazing = 1.0 - abs(dot(normalize(worldNormal), normalize(eye - worldPosition)));
  result = _FresnerColor * (0.06 + 0.9 * grazing * grazing * grazing);
}
#endif
