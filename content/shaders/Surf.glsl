// Waves that run up a beach. u is the way along it and v that from the waterline, up the sand, in metres.
#pragma blend alpha
#pragma onSurface
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 place;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), vec3(0.0, 1.0, 0.0));
  place = uv;
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kWavelength = 3.6;
const float kWavesPerSecond = 0.16;
const float kFarthestOut = 7.0;

void main() {
  float bend = sin(place.x * 0.11) * 0.35 + sin(place.x * 0.29 + 1.0) * 0.16;
  // Foam is thickest at the front of a wave, and torn behind it. It grows towards the beach.
  float wave = fract(place.y / kWavelength + bend - seconds * kWavesPerSecond);
  float near = clamp(1.0 + place.y / kFarthestOut, 0.0, 1.0);
  float lace = Noise(place * vec2(1.3, 2.1)) * 0.6 + Noise(place * vec2(3.7, 5.3) + seconds * 0.2) * 0.4;
  float foam = smoothstep(0.42, 0.72, wave * wave * near * 0.75 + lace * 0.45 + (near - 0.8) * 0.3);
  // The sand takes it in.
  float reach = 0.75 + 0.45 * sin(seconds * kWavesPerSecond * 6.28 + bend * 6.0);
  foam *= near * smoothstep(0.0, 0.12, reach - place.y);
  vec3 light = ambientAbove * 1.1 + sunColor * 0.45 + lampLight * 0.7;
  result = vec4(Develop(light, worldPosition), foam * 0.9);
}
#endif
