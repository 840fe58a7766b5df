#pragma blend alpha
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
void main() {
  Surface surface = ThisSurface();
  vec3 light = (ambientAbove + ambientBelow) * 0.5 + sunColor * (0.35 * surface.sunShare) + lampLight;
  result = vec4(Develop(surface.color.rgb * light, worldPosition), surface.color.a);
}
#endif
