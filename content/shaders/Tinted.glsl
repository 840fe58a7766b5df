// A car's tinted panes: dark to look through, with the lamps' lines across them.
#pragma blend alpha
#pragma twoSided
#include "include/Surface.glsl"
#include "include/Overhead.glsl"
#include "include/Hole.glsl"

#ifdef FRAGMENT
const float kLamps = 0.9;  // a flat pane may lie in their light as a whole

void main() {
  Surface surface = ThisSurface();
  vec3 mirrored = Overhead(surface, kLamps) * Mirroring(surface);
  float covers = clamp(surface.color.a + dot(mirrored, vec3(0.3, 0.6, 0.1)), 0.0, 1.0);
  vec3 light = surface.color.rgb * surface.light * surface.color.a + mirrored;
  result = Broken(surface, vec4(Shown(surface, light / covers), covers));
}
#endif
