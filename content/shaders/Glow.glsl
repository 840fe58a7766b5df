// The vertices' alpha tells windows (0: dark glass by day) from lamps and signs (1).
#pragma pane 0 0.49
#include "include/Surface.glsl"
#include "include/Panes.glsl"

#ifdef FRAGMENT
const vec3 kDarkGlass = vec3(0.05, 0.09, 0.13);

// Behind a lit pane hangs a curtain, with the lamps of the room behind it.
float ThroughCurtain(vec3 normal) {
  vec2 place = vec2(dot(worldPosition.xz, vec2(normal.z, -normal.x)), worldPosition.y);
  float folds = Smooth(vec2(place.x * 5.0 + sin(place.y) * 0.3, place.y * 0.2));
  float lamps = Smooth(place * vec2(0.55, 0.4) + 3.0);
  return clamp(0.72 + 0.9 * lamps + 0.35 * folds, 0.25, 1.3);
}

void main() {
  Surface surface = ThisSurface();
  vec3 tint = surface.color.rgb;
  vec3 window = mix((kDarkGlass + tint * 0.07) * surface.light, MirroredStreet(surface), Gloss(surface));
  vec3 sign = tint * surface.light * glowPaint;
  float shine = glowShine * mix(ThroughCurtain(surface.normal), 1.0, surface.color.a);
  vec3 light = mix(window, sign, surface.color.a) + tint * shine;
  // A burning lamp pierces thin fog, or it would hang grey in its own halo.
  float fog = FogAt(distance(eye, worldPosition));
  float pierces = surface.color.a * min(glowShine, 1.0) * min(fog * 6.0, 1.0) * (1.0 - fog);
  result = vec4(mix(Shown(surface, light), Tone(light), pierces), 1.0);
}
#endif
