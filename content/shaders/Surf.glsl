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
const float kHighest = 2.5;      // metres up the sand
const float kRunsUp = 0.32;      // of a wave's time; then it runs back
const vec3 kFilm = vec3(0.36, 0.62, 0.62);
const vec3 kWetSand = vec3(0.30, 0.21, 0.11);

void main() {
  float bend = sin(place.x * 0.11) * 0.35 + sin(place.x * 0.29 + 1.0) * 0.16;
  float lace = Noise(place * vec2(1.3, 2.1)) * 0.6 + Noise(place * vec2(3.7, 5.3) + seconds * 0.2) * 0.4;
  vec3 light = ambientAbove * 1.1 + sunColor * 0.45 + lampLight * 0.7;

  // Foam is thickest at the front of a wave, and torn behind it. It grows towards the beach.
  float wave = fract(place.y / kWavelength + bend - seconds * kWavesPerSecond);
  float near = clamp(1.0 + place.y / kFarthestOut, 0.0, 1.0);
  float breaker = smoothstep(0.42, 0.72, wave * wave * near * 0.75 + lace * 0.45 + (near - 0.8) * 0.3) * near;

  // Each wave ends as a film that runs up the sand with foam at its edge, and leaves some behind as it runs back.
  float age = fract(seconds * kWavesPerSecond - bend);
  float run = age < kRunsUp ? sin(age / kRunsUp * 1.57) : cos((age - kRunsUp) / (1.0 - kRunsUp) * 1.57);
  float tongues = 0.72 + 0.18 * sin(place.x * 0.83 + 2.0 * bend) + lace * 0.22;
  float behindEdge = 0.12 + run * kHighest * tongues - place.y;
  float film = smoothstep(0.0, 0.10, behindEdge);
  float edge = film * smoothstep(0.55, 0.1, behindEdge) * (1.0 - age * 0.7);
  float left = film * smoothstep(0.52, 0.75, lace + 0.25 * (1.0 - age));
  float onSand = smoothstep(-0.2, 0.1, place.y);
  float foam = mix(breaker, max(edge, left * 0.7), onSand);
  float bubbles = Noise(place * vec2(9.0, 11.0) + seconds * 0.3);
  foam *= clamp(0.35 + 0.5 * foam + 0.45 * (bubbles - 0.3), 0.0, 1.0);  // thin foam lets the water through

  float wet = onSand * smoothstep(kHighest, kHighest * 0.72, place.y + lace * 0.5) * 0.42;
  vec3 color = mix(kWetSand, kFilm, film);
  float under = max(wet, film * onSand * 0.5);
  float alpha = 1.0 - (1.0 - foam * 0.9) * (1.0 - under);
  result = vec4(Develop(mix(color, vec3(1.0), foam * 0.9 / max(alpha, 1e-3)) * light, worldPosition), alpha);
}
#endif
