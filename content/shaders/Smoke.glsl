// Smoke and dust, modelled by the light.
#pragma blend alpha
#pragma twoSided
#pragma thinsAtSolids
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
const float kTears = 0.5;
const float kBody = 0.15;  // of what is left, however faint the puff is

void main() {
  vec4 puff = PuffAt(mainUv);
  // As it fades, its thin parts go first: many puffs over each other would else be a flat veil.
  float gone = kTears * (1.0 - inShade.a);
  float left = clamp((puff.a - gone) / (1.0 - gone), 0.0, 1.0);
  result = vec4(SmokeColor(puff), left * mix(inShade.a, 1.0, kBody) * smoothstep(0.0, 0.2, inShade.a) * clamp(risen, 0.0, 1.0) * LeftAtSolids());
}
#endif
