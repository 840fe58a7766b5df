// A bubble that is clear in the middle and shines at its rim.
#pragma blend additive
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
uniform vec4 _Color;

void main() {
  float grazing = 1.0 - abs(dot(normalize(worldNormal), normalize(eye - worldPosition)));
  vec3 shine = _Color.rgb * _Color.a * 0.35 + _FresnerColor.rgb;
  result = vec4(shine * (0.12 + grazing * grazing), 0.0);
}
#endif
