#pragma blend whereSeeThrough
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
void main() {
  Surface surface = ThisSurface();
  bool seeThrough = surface.color.a < 0.99;
  float mirroring = Mirroring(surface);
  vec3 light = mix(surface.color.rgb * surface.light, MirroredSky(surface), seeThrough ? mirroring * 0.5 : mirroring);
  result = vec4(Shown(surface, light), seeThrough ? mix(surface.color.a, 1.0, mirroring * 0.6) : 1.0);
}
#endif
