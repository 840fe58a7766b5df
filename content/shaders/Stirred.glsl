// Water that something has stirred: rings that run outwards, and foam that tears as it fades. Instead of colours the picture
// holds how the water slopes, to its right (red) and up (green), and how thick foam lies on it (blue).
#pragma blend alpha
#pragma twoSided
#pragma onSurface
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING float left;
VARYING vec2 awayFromEye;  // to the picture's right and up
VARYING vec3 lowSky;
VARYING vec3 depth;
VARYING vec3 foam;

#ifdef VERTEX
#include "include/Air.glsl"
#include "include/Shadow.glsl"

const vec3 kDepth = vec3(0.010, 0.060, 0.085);
const float kFoam = 1.1;
const float kBrightestByNight = 0.65;

void main() {
  PlaceVertex(vec3(0.0), vec3(0.0, 1.0, 0.0));
  left = paint.a;
  vec3 pictureRight = normalize(normal);
  vec3 fromEye = normalize(worldPosition - eye);
  awayFromEye = normalize(vec2(dot(fromEye, pictureRight), dot(fromEye.xz, vec2(-pictureRight.z, pictureRight.x))) + 1e-4);
  vec3 light = ambientAbove + sunColor * (0.4 * SunShare(inWholeShadow, inFocusShadow)) + lampLight;
  lowSky = Develop(SkyColor(normalize(vec3(fromEye.x, 0.25, fromEye.z))) + lampLight * 0.2, worldPosition);
  depth = Develop(kDepth * light, worldPosition);
  foam = Develop(kFoam * light, worldPosition);
  foam *= min(mix(1.0, kBrightestByNight, clamp(lampStrength, 0.0, 1.0)) / max(max(foam.r, foam.g), max(foam.b, 1e-3)), 1.0);
  foam = mix(foam, vec3(dot(foam, vec3(0.3, 0.6, 0.1))) * vec3(0.94, 1.0, 1.05), mix(0.6, 0.8, clamp(lampStrength, 0.0, 1.0)));  // white in any light
}
#endif

#ifdef FRAGMENT
const float kSteepest = 0.75;

void main() {
  vec3 water = texture(_MainTex, mainUv).rgb;
  // The far side of a wave mirrors the low sky, its near side shows the depth.
  float farSide = dot(water.rg * 2.0 - 1.0, awayFromEye);
  float foamy = smoothstep(0.9 - left, 1.7 - left, water.b);
  vec3 color = farSide > 0.0 ? lowSky : depth;
  float wave = min(abs(farSide), 1.0) * kSteepest * left;
  // Thin foam lets the water through.
  result = vec4(mix(color, foam, foamy), max(wave, foamy * (0.35 + 0.5 * foamy)));
}
#endif
