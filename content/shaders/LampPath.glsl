// The paths that lamps lay on water by night, towards whoever looks. Each is four corners in its lamp's place: u is -1 and 1 on
// its sides, v -1 at its end near the lamp and 1 near the eye.
#pragma blend additive
#pragma twoSided
#pragma lamplight 0.5
#include "include/View.glsl"
#pragma texture _Ripples

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
#endif

VARYING vec3 worldPosition;
VARYING vec2 across;
VARYING vec3 shine;

#ifdef VERTEX
#include "include/Placement.glsl"

const float kByDay = 0.5;
const float kSteepest = 0.30;  // of the waves that throw light to the eye, twice
const float kHalfWidth = 0.26;
const float kBeforeWater = 0.999;  // of the way to it

void main() {
  mat3x4 placement = Placement();
  vec3 lamp = vec4(position, 1.0) * placement;
  float level = placement[1].w;
  float lampHeight = lamp.y - level;
  float eyeHeight = max(eye.y - level, 0.1);
  vec2 way = eye.xz - lamp.xz;
  float metres = max(length(way), 0.1);
  // Where a wave of that slope mirrors the lamp: lampHeight / there - eyeHeight / (metres - there) = slope.
  float slope = -uv.y * kSteepest;
  float sum = lampHeight + eyeHeight + slope * metres;
  float there = 2.0 * lampHeight * metres / (sum + sqrt(max(sum * sum - 4.0 * slope * lampHeight * metres, 0.0)) + 1e-4);
  vec2 along = way / metres;
  vec2 place = lamp.xz + along * there + vec2(-along.y, along.x) * (uv.x * (kHalfWidth + there * 0.015));
  worldPosition = mix(eye, vec3(place.x, level, place.y), kBeforeWater);
  across = uv;
  // The lower one looks, the longer the path on which its light is spread.
  float spread = clamp(2.0 * (eyeHeight + lampHeight) / metres, 0.2, 1.0);
  shine = LinearColor().rgb * (max(lampStrength - kByDay, 0.0) * 0.55 * spread);
  gl_Position = lampStrength > kByDay ? WorldToClip(worldPosition) : vec4(0.0, 0.0, 2.0, 1.0);
}
#endif

#ifdef FRAGMENT
#include "include/Air.glsl"
uniform sampler2D _Ripples;
out vec4 result;

void main() {
  vec3 ripples = texture(_Ripples, worldPosition.xz / 6.7 - seconds * vec2(0.04, 0.07)).rgb;
  vec2 fromMiddle = across * across;
  float path = (1.0 - fromMiddle.x) * (1.0 - fromMiddle.y);
  float broken = smoothstep(0.35, 0.75, path * 0.6 + (ripples.r + ripples.g - 1.0) * 1.4 + 0.2);
  vec3 light = shine * (path * broken);
  result = vec4(light * (1.0 - FogAt(distance(eye, worldPosition))), 0.0);
}
#endif
