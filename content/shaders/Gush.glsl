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

const float kShinesThrough = 0.5;  // of its lit side: with the sun behind it, a splash glows
const vec2 kBrightestFoam = vec2(1.0, 0.6);  // by day and by night: under a quay's lamps it would else shine itself

// Yellow lamps would make mud of it.
vec3 Neutral(vec3 color) { return mix(color, vec3(dot(color, vec3(0.3, 0.6, 0.1))) * vec3(0.94, 1.0, 1.05), 0.8 * clamp(lampStrength, 0.0, 1.0)); }

void main() {
  PlacePuff(kFoam);
  inShade.rgb = mix(inShade.rgb, vec3(dot(inShade.rgb, vec3(0.3, 0.6, 0.1))) * vec3(0.88, 0.97, 1.05), kMirrored);
  inLight = mix(inLight, vec3(dot(inLight, vec3(0.3, 0.6, 0.1))) * vec3(1.02, 1.05, 1.06), kMirrored);
  inShade.rgb = mix(inShade.rgb, inLight, kShinesThrough);
  float dimmed = min(mix(kBrightestFoam.x, kBrightestFoam.y, clamp(lampStrength, 0.0, 1.0)) / max(max(inLight.r, inLight.g), max(inLight.b, 1e-3)), 1.0);
  inShade.rgb *= dimmed;
  inLight *= dimmed;
  inShade.rgb = Neutral(inShade.rgb);
  inLight = Neutral(inLight);
}
#endif

#ifdef FRAGMENT
const float kSoft = 0.30;
const float kThinBelow = 0.25;  // metres

uniform float _Surface;  // its height

void main() {
  vec4 water = PuffAt(mainUv);
  water.a *= smoothstep(0.0, kThinBelow, worldPosition.y - _Surface);
  float torn = 1.0 - inShade.a;
  float there = smoothstep(torn, torn + kSoft, water.a);
  // One sees through a thin sheet, and what is round has a glint.
  vec2 aside = water.rg * 2.0 - 1.0;
  float glint = smoothstep(0.35, 0.8, dot(aside, normalize(toLight.xy + vec2(0.0, 0.3))));
  vec3 light = SmokeColor(vec4(water.rgb, 1.0));
  result = vec4(light + inLight * (0.2 * glint), there * (0.35 + 0.6 * smoothstep(torn, 1.0, water.a) + 0.2 * glint));
}
#endif
