// The vertices' alpha tells windows (0: dark glass by day) from lamps and signs (1).
#include "include/Surface.glsl"
#include "include/Panes.glsl"

#ifdef FRAGMENT
const vec3 kDarkGlass = vec3(0.05, 0.09, 0.13);

void main() {
  Surface surface = ThisSurface();
  vec3 tint = surface.color.rgb;
  vec3 window = mix((kDarkGlass + tint * 0.07) * surface.light, MirroredStreet(surface), Gloss(surface));
  vec3 sign = tint * surface.light * glowPaint;
  result = vec4(Shown(surface, mix(window, sign, surface.color.a) + tint * glowShine), 1.0);
}
#endif
