// A soft figure of one colour, which hides hardly anything: its contour is a little brighter, and all in it is faint.
#pragma blend premultiplied
#pragma oneLayer
#include "include/Surface.glsl"

#ifdef FRAGMENT
void main() {
  float grazing = 1.0 - abs(dot(normalize(worldNormal), normalize(eye - worldPosition)));
  result = _FresnerColor * (0.20 + 0.16 * grazing * grazing);
}
#endif
