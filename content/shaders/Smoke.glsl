// Smoke and dust, modelled by the light.
#pragma blend alpha
#pragma twoSided
#include "include/Puff.glsl"

#ifdef VERTEX
void main() { PlacePuff(LinearColor().rgb * pow(_Color.rgb, vec3(2.2)) * _Value); }
#endif

#ifdef FRAGMENT
void main() {
  vec4 puff = PuffAt(mainUv);
  // As it fades, its thin parts go first.
  result = vec4(SmokeColor(puff), inShade.a * puff.a * mix(puff.a, 1.0, inShade.a));
}
#endif
