// Flames that roll, tear, and cool to smoke. The vertices' colour tells how hot they are (red), how pale their soot is
// (green), how ragged they are (blue), and how much is left of them (alpha).
#pragma blend alpha
#pragma twoSided
#include "include/Puff.glsl"

VARYING vec3 fire;  // heat, raggedness, how far its pattern has moved

#ifdef VERTEX
void main() {
  vec4 what = ShownColor();
  PlacePuff(vec3(what.g * what.g));
  fire = vec3(what.r, what.b, seconds);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

void main() {
  // No two flames tear alike, since they are in different places.
  vec2 place = mainUv * 3.2 + worldPosition.xz * 0.7 + worldPosition.yy * 0.4;
  vec2 rising = vec2(0.0, fire.z * 2.6);
  float rough = Smooth(place + rising) + 0.6 * Smooth(place * 2.3 + rising * 1.7);
  vec4 puff = PuffAt(mainUv + vec2(rough, rough * 0.4) * (fire.y * 1.1 * (1.0 - mainUv.y)));
  vec2 aside = puff.rg * 2.0 - 1.0;

  float left = puff.a * 1.35 - (1.0 - inShade.a) + rough * (0.25 + 1.6 * fire.y);
  float cover = smoothstep(0.05, 0.50, left) * smoothstep(0.0, 0.25 + 1.2 * fire.y, puff.a);
  // The hollows between its billows stay hot for longest.
  float heat = fire.x * 1.35 - 0.1 + rough * 0.55 + (puff.b - 0.85) * (fire.x * 3.4 - 1.8) + (puff.a - 0.75) * 0.7 -
               dot(aside, aside) * 0.6;
  vec3 glow = Glow(heat);
  result = vec4(max(SmokeColor(puff) * (1.0 - glow.r), glow), cover);
}
#endif
