// Water that is thrown up. It doesn't fade as smoke does: where it is thin it tears into strands, and those into drops.
// The picture is like that of smoke, but its alpha tells how thick the water is. It thins out above the surface from which
// it rose, into which it would else cut a straight edge.
#pragma blend alpha
#pragma twoSided
#pragma property _Surface -10000
#include "include/Puff.glsl"

#ifdef VERTEX
const vec3 kFoam = vec3(0.86, 0.92, 0.95);
const float kMirrored = 0.5;  // white in any light, or a splash at sunset would be dust

const float kShinesThrough = 0.65;  // of its lit side: with the sun behind it, a splash glows

void main() {
  PlacePuff(kFoam);
  inShade.rgb = mix(inShade.rgb, vec3(dot(inShade.rgb, vec3(0.3, 0.6, 0.1))) * vec3(0.88, 0.97, 1.05), kMirrored);
  inLight = mix(inLight, vec3(dot(inLight, vec3(0.3, 0.6, 0.1))) * vec3(1.02, 1.05, 1.06), kMirrored);
  inShade.rgb = mix(inShade.rgb, inLight, kShinesThrough);
}
#endif

#ifdef FRAGMENT
const float kSoft = 0.22;
const float kThinBelow = 0.7;  // metres

uniform float _Surface;  // its height

void main() {
  vec4 water = PuffAt(mainUv);
  water.a *= smoothstep(0.0, kThinBelow, worldPosition.y - _Surface);
  float torn = 1.0 - inShade.a;
  float there = smoothstep(torn, torn + kSoft, water.a);
  result = vec4(SmokeColor(vec4(water.rgb, 1.0)), there * (0.55 + 0.45 * smoothstep(torn + kSoft, 1.0, water.a)));
}
#endif
