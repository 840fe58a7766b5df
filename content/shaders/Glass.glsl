#pragma blend whereSeeThrough
#pragma twoSided
#pragma hard
#pragma pane 0.99 1
#include "include/Surface.glsl"
#include "include/Panes.glsl"

#ifdef FRAGMENT
// A pane is clear from the front, and the more of a mirror the flatter one looks along it.
void main() {
  Surface surface = ThisSurface();
  float gloss = Gloss(surface);
  bool seeThrough = surface.color.a < 0.99;
  vec3 light = mix(surface.color.rgb * surface.light * 0.7, MirroredStreet(surface), seeThrough ? 0.4 + gloss * 0.6 : gloss);
  result = vec4(Shown(surface, light), seeThrough ? mix(surface.color.a * 0.4, 0.95, gloss * gloss) : 1.0);
}
#endif
