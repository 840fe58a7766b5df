// Smoke and dust, modelled by the light.
#pragma blend alpha
#pragma twoSided
#pragma property _Floor 0 0 0 1
#include "include/Puff.glsl"

VARYING float risen;  // from what it would be cut by: at 1 it is as thick as ever

#ifdef VERTEX
uniform vec4 _Floor;  // a plane

void main() {
  PlacePuff(LinearColor().rgb * pow(_Color.rgb, vec3(2.2)) * _Value);
  risen = dot(vec4(worldPosition, 1.0), _Floor);
}
#endif

#ifdef FRAGMENT
void main() {
  vec4 puff = PuffAt(mainUv);
  // As it fades, its thin parts go first.
  result = vec4(SmokeColor(puff), inShade.a * puff.a * mix(puff.a, 1.0, inShade.a) * clamp(risen, 0.0, 1.0));
}
#endif
