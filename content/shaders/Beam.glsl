// What a car's lamps throw on the road, when the street lamps are lit. u runs across it from -1 to 1, v along it to 1.
#pragma blend additive
#pragma lamplight 0
#include "include/Flat.glsl"

#ifdef FRAGMENT
// A lamp's bright core, in the fan of light that widens around it until both meet.
float Lamp(float side) {
  float aside = mainUv.x - side * (0.1 + 0.15 * mainUv.y);
  float core = aside / (0.05 + 0.7 * mainUv.y);
  float fan = aside / (0.08 + 2.4 * mainUv.y);
  return 0.5 * exp(-2.0 * core * core) + 0.5 * exp(-2.5 * fan * fan);
}

void main() {
  float fade = smoothstep(0.0, 0.08, mainUv.y) * (1.0 - mainUv.y) * (1.0 - mainUv.y);
  float verge = 1.0 - smoothstep(0.6, 1.0, abs(mainUv.x));
  result = vec4(tint.rgb * ((Lamp(-1.0) + Lamp(1.0)) * fade * verge * lampStrength * 0.5 * (1.0 - fog)), 0.0);
}
#endif
