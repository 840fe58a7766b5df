#include "include/Person.glsl"

#ifdef FRAGMENT
#ifndef SKINNED
const float kBrightest = 0.9;
#endif
const vec3 kFill = vec3(0.72, 0.66, 0.56);
const vec3 kRim = vec3(1.0, 0.92, 0.8);

void main() {
  Surface surface = ThisPerson();
#ifdef SKINNED
  float lack = clamp(1.15 - dot(surface.light, kLuminance), 0.25, 1.0);
  float gloom = clamp(1.1 - dot(ambientAbove, kLuminance) * 1.7, 0.25, 1.0);
  // Close to a lamp in the dark, white clothes would lose their folds.
  surface.light /= 1.0 + max(surface.light.g - 0.4, 0.0) * (gloom - 0.25) * (1.2 + 2.0 * surface.grazing);
#endif
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  // From afar people are lit as on a stage: a fill from the front for what light they lack, and a broad rim, the
  // stronger the darker the sky. A scope brings them near again, and leaves a fine rim.
  float metres = distance(eye, worldPosition);
  float afar = smoothstep(4.0, 14.0, metres);
  float magnification = length(vec3(aroundEyeToClip[0].y, aroundEyeToClip[1].y, aroundEyeToClip[2].y));
  float tiny = 1.0 - smoothstep(0.06, 0.22, magnification / metres);
  float edge = smoothstep(0.60 - 0.24 * tiny, 0.96 - 0.24 * tiny, surface.grazing) * (0.7 + 0.3 * dot(surface.normal, toSun));
  light += surface.color.rgb * kFill * (afar * lack * (1.0 - 0.35 * gloom) * (1.0 - surface.grazing * 0.6));
  light += (surface.color.rgb * 0.4 + 0.07 + 0.13 * tiny) * mix(kRim, ToLinear(_SideColor.rgb) * 2.2, _SideColor.a * (1.0 - 0.3 * gloom * gloom)) * (afar * gloom * edge);
  light = Worn(surface, light);
#else
  light = Bleached(light, kBrightest);
#endif
  result = vec4(Shown(surface, light), Alpha(surface));
}
#endif
