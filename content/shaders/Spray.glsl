// Falling water and foam. u tells its threads apart, v runs with them in metres; the vertices' alpha is how dense it is.
#pragma blend alpha
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 flow;
VARYING vec3 outwards;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), vec3(0.0, 1.0, 0.0));
  outwards = LocalNormal();
  flow = vec2(uv.x, (uv.y - seconds * 2.2) * 2.0);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

// Foam that lies on the water: torn, and never still.
float Foam() {
  vec2 place = worldPosition.xz * 3.1 + Smooth(worldPosition.zx * 1.7 + seconds * 0.5) * 1.5;
  float torn = Smooth(place - seconds * vec2(0.6, 0.2)) + Smooth(place * 2.3 + seconds * vec2(0.3, 0.8)) * 0.8 +
               Smooth(place * 5.1 - seconds * 0.7) * 0.7 + Smooth(place * 11.3) * 0.5;
  float thick = clamp((paint.a * 1.25 - 0.7 + torn) * 0.9, 0.0, 1.0);
  return thick * (0.4 + 0.6 * thick);  // thin foam lets the water through
}

// Long thin threads, and from afar, where those would flicker, an even veil. Water is clearest where one looks straight
// through it, which makes a jet round.
float Threads() {
  float fine = clamp(1.3 - fwidth(flow.x) * 3.0, 0.0, 1.0);
  float threads = 0.5 + (Noise(flow * vec2(2.0, 0.45)) * 0.55 + Noise(flow * vec2(5.3, 1.1)) * 0.45 - 0.5) * fine;
  float clear = abs(dot(normalize(outwards), normalize(eye - worldPosition)));
  return smoothstep(0.0, 0.45, threads + paint.a * 0.75 - 0.8) * (1.0 - 0.55 * clear * clear);
}

void main() {
  float density = abs(outwards.y) > 0.97 ? Foam() : Threads();
  vec3 light = ambientAbove * 1.2 + sunColor * 0.4 + lampLight * 0.7 + vec3(0.17, 0.26, 0.3) * lampStrength;
  result = vec4(Develop(light * mix(vec3(0.45, 0.75, 0.9), vec3(1.0), density), worldPosition), density * 0.85);
}
#endif
