#include "include/Surface.glsl"

#ifdef FRAGMENT
void main() {
  Surface surface = ThisSurface();
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  // The sky on their outline lifts people off the street, most of all in the shade and at night.
  float rim = surface.grazing * surface.grazing * surface.grazing;
  light += (surface.color.rgb + 0.08) * (ambientAbove * 0.7 + 0.08) * rim;
#endif
  result = vec4(Shown(surface, light), 1.0);
}
#endif
