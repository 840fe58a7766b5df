// A firework's star and the way that it has come: white hot in its head, and its rim shines on what is behind it.
#pragma blend premultiplied
#pragma twoSided
#include "include/Flat.glsl"

#ifdef FRAGMENT
const float kNearest = 2.5;  // metres: before the lens it would be a bar across the picture
const float kWhole = 7.0;
const float kShines = 0.3;  // the share of a thin place that adds light instead of covering

void main() {
  float thick = texture(_MainTex, mainUv).a;
  float cover = thick * tint.a * smoothstep(kNearest, kWhole, 1.0 / gl_FragCoord.w);
  vec3 color = mix(tint.rgb, vec3(1.0, 0.98, 0.92), smoothstep(0.8, 1.0, thick));
  result = Fogged(vec4(color * cover, cover * mix(1.0 - kShines, 1.0, thick)));
}
#endif
