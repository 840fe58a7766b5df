// What `Dissolve` has burnt away of a person and his things: clear glass, which only shows at its outlines. Each layer
// of it darkens what is behind by "_BackColor", as on an X-ray's film.
#pragma blend premultiplied
#pragma twoSided
#pragma property _Threshold 0
#pragma property _StartPoint 0 0 0 0
#pragma property _BackColor 0 0 0 1
#include "include/Person.glsl"

#ifdef FRAGMENT
uniform float _Threshold;
uniform vec4 _StartPoint;
uniform vec4 _BackColor;

const vec3 kOutline = vec3(0.42, 0.80, 1.0);
const float kDensity = 0.16;

void main() {
  if (length(worldPosition - _StartPoint.xyz) > _Threshold) discard;
  float facing = abs(dot(normalize(worldNormal), normalize(eye - worldPosition)));
  float outline = (1.0 - facing) * (1.0 - facing);
  outline *= outline;
  vec4 glass = vec4(_BackColor.rgb * kDensity + kOutline * (0.75 * outline + 0.015), kDensity + 0.3 * outline);
#ifdef SKINNED
  if (IsThin()) glass *= 0.3;  // hair lies in many layers
#else
  glass *= 0.5;  // he may sit in a vehicle
#endif
  result = glass;
}
#endif
