// Falling water and foam. u tells its threads apart, v runs with them in metres; the vertices' alpha is how dense it is.
#pragma blend alpha
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 flow;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), vec3(0.0, 1.0, 0.0));
  flow = vec2(uv.x, (uv.y - seconds * 2.2) * 2.0);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

void main() {
  // Long thin threads, and from afar, where those would flicker, an even veil.
  float fine = clamp(1.3 - fwidth(flow.x) * 3.0, 0.0, 1.0);
  float threads = 0.5 + (Noise(flow * vec2(2.0, 0.45)) * 0.55 + Noise(flow * vec2(5.3, 1.1)) * 0.45 - 0.5) * fine;
  float density = smoothstep(0.0, 0.45, threads + paint.a * 0.75 - 0.8);
  vec3 light = ambientAbove * 1.2 + sunColor * 0.4 + lampLight * 0.7 + vec3(0.17, 0.26, 0.3) * lampStrength;
  result = vec4(Develop(light * mix(vec3(0.6, 0.85, 1.0), vec3(1.0), density), worldPosition), density * 0.85);
}
#endif
