// What a car's lamps throw on the road, when the street lamps are lit. u runs across it from -1 to 1, v along it to 1.
#pragma blend additive
#include "include/Flat.glsl"

#ifdef FRAGMENT
void main() {
  float across = 1.0 - smoothstep(0.3, 1.0, abs(mainUv.x) / (0.3 + 0.7 * mainUv.y));
  float along = smoothstep(0.0, 0.1, mainUv.y) * (1.0 - mainUv.y) * (1.0 - mainUv.y);
  result = vec4(tint.rgb * (across * along * lampStrength * 0.5 * (1.0 - fog)), 0.0);
}
#endif
