// What lies inside a body that `Dissolve` has opened: seen only within the hole, and by a light of its own.
#pragma property _Threshold 0
#pragma property _StartPoint 0 0 0 0
#include "include/Surface.glsl"

#ifdef FRAGMENT
uniform float _Threshold;
uniform vec4 _StartPoint;

const float kUnderTheRim = 1.12;
const vec3 kRim = vec3(0.15, 0.45, 0.75);

void main() {
  if (distance(worldPosition, _StartPoint.xyz) > _Threshold * kUnderTheRim) discard;
  Surface surface = ThisSurface();
  float facing = 1.0 - surface.grazing;
  float light = 0.12 + 0.62 * facing * facing + 0.22 * max(surface.normal.y, 0.0);
  result = vec4(pow(surface.color.rgb * light, vec3(1.0 / 2.2)) + kRim * pow(surface.grazing, 3.0), 1.0);
}
#endif
