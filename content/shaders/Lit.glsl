#include "include/Surface.glsl"

#ifdef FRAGMENT
const vec3 kFill = vec3(0.72, 0.66, 0.56);
const vec3 kRim = vec3(1.0, 0.92, 0.8);

void main() {
  Surface surface = ThisSurface();
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  // The sky on their outline lifts people off the street.
  float rim = surface.grazing * surface.grazing * surface.grazing;
  light += (surface.color.rgb + 0.08) * (ambientAbove * 0.7 + 0.08) * rim;

  // From afar that is too fine. There they are lit as on a stage, by as much as the place lacks light: a fill from the
  // front, and a broad rim on the side of the sun or moon.
  float lack = clamp(1.15 - dot(surface.light, vec3(0.27, 0.53, 0.1)), 0.25, 1.0);
  float staged = lack * smoothstep(4.0, 14.0, distance(eye, worldPosition));
  float edge = smoothstep(0.42, 0.8, surface.grazing) * (0.62 + 0.38 * dot(surface.normal, toSun));
  light += (surface.color.rgb * kFill * (1.0 - surface.grazing * 0.6) + (surface.color.rgb * 0.7 + 0.3) * kRim * edge) * staged;
#endif
  result = vec4(Shown(surface, light), 1.0);
}
#endif
