// The sea, with canals and docks at its level. It mirrors what the engine's `SeaMirror` has drawn from below it.
// art/city/ripples.py makes the picture of its waves and tells what it holds.
#pragma mirrors
#undef SOFT_SHADOWS  // waves fray them
#include "include/Surface.glsl"
#pragma texture _Ripples

#ifdef FRAGMENT
uniform sampler2D _Ripples;
uniform sampler2D seaMirror;

const float kSwellMetres = 47.0;  // the picture's side, in each of its sizes
const float kWaveMetres = 13.0;
const float kRippleMetres = 3.7;
const float kRipplePixels = 35.0;  // to a metre, from which on one sees all ripples
const float kSteep = 0.20;
const float kMostMirrored = 0.7;
const float kToShore = 4.0;  // from the water to what it mirrors, in most places
const float kSunUnderWater = 0.6;
const float kRowsFromAbove = 16.0;  // of the mirror's copy that one sees there
const vec3 kStirredUp = vec3(1.5, 0.85, 0.55);  // by a gale
const float kFoam = 0.6;
const float kTorn = 14.0;  // metres by which a wave as steep as its length throws a shadow's edge aside
const vec3 kInTroughs = vec3(0.55, 0.80, 0.95);
const vec3 kInCrests = vec3(0.90, 1.25, 1.05);

#ifdef WET
// Where a gale tears the crests: torn rims of foam on the steepest waves.
float Whitecaps(vec2 place, vec2 lean) {
  vec2 alongWind = mat2(0.94, 0.34, -0.34, 0.94) * place;
  vec2 crests = texture(_Ripples, alongWind / vec2(29.0, 53.0) + seconds * vec2(0.05, 0.0)).rg;
  vec3 lace = texture(_Ripples, alongWind / 7.0 + lean + seconds * vec2(0.12, 0.0)).rgb;
  float torn = crests.x + crests.y * 0.5 + (lace.r + lace.g - 1.0) * 0.5;
  float thick = smoothstep(1.0, 1.32, torn);
  return thick * (0.45 + 0.55 * max(lace.b, thick));
}
#endif

vec2 Lean(float pixelsPerMetre, out vec2 ripples) {
  vec2 place = worldPosition.xz;
  vec2 swell = texture(_Ripples, place / kSwellMetres + seconds * vec2(0.011, 0.004)).rg;
  vec2 waves = texture(_Ripples, mat2(0.8, 0.6, -0.6, 0.8) * place / kWaveMetres - seconds * vec2(0.02, 0.03)).rg;
  ripples = texture(_Ripples, mat2(0.6, -0.8, 0.8, 0.6) * place / kRippleMetres + seconds * vec2(0.05, 0.03)).rg - 0.5;
  float near = clamp(pixelsPerMetre * (2.0 / kRipplePixels) - 0.6, 0.0, 1.0);
  return (swell * 0.7 + waves - 0.85 + ripples * (0.8 * near)) * (kSteep * (1.0 + gale));
}

void main() {
  vec3 toEye = eye - worldPosition;
  float metres = length(toEye);
  toEye /= metres;
  vec2 ripples;
  vec2 lean = Lean(1.0 / (pixelWidth * metres), ripples);
  vec3 facing = normalize(vec3(lean.x, 1.0, lean.y));

  vec3 ray = reflect(-toEye, facing);
  ray.y = max(ray.y, 0.02);
  vec4 seen = worldToSeaMirror * vec4(worldPosition + ray * kToShore, 1.0);
  // Who looks down sees each wave mirror another part of the world, and ripples mix those up. To look between two copies
  // would be dear; the waves hide where one takes over from the other.
  float mostBlurred = log2(float(textureSize(seaMirror, 0).y) / kRowsFromAbove);
  float blurred = floor(mostBlurred * clamp(toEye.y * 2.0 + gale * 0.6 + 0.15, 0.0, 1.0) + lean.x * 3.0 + 0.5);
  vec3 image = textureLod(seaMirror, seen.xy / seen.w, blurred).rgb;
  float away = 1.0 - max(dot(facing, toEye), 0.0);
  float mirrored = min(0.08 + 0.92 * away * away * away, kMostMirrored);

  // Deep water scatters the sun also to where a shadow falls on it, so that shadow stays faint. Light shines through the
  // crests, most of all on the sides that look to the sun.
  vec4 aside = vec4(lean.x, 0.0, lean.y, 0.0) * kTorn;
  float sunShare = SunShare(inWholeShadow + (worldToWholeShadow * aside).xyz, inFocusShadow + (worldToFocusShadow * aside).xyz);
  vec3 light = ambientAbove + lampLight + sunColor * (toSun.y * mix(kSunUnderWater, 1.0, sunShare));
  KeepLight(vec3(0.0, 1.0, 0.0), light);
  float crest = clamp(0.5 + dot(lean, toSun.xz * 3.8 - toEye.xz * 8.8), 0.0, 1.0);
  vec3 water = paint.rgb * mix(kInTroughs, kInCrests, crest) * mix(vec3(1.0), kStirredUp, gale);
  vec3 depth = Develop(water * light, worldPosition);
  // A faint sheen lies about the sun's path, and in it flashes whatever ripple faces the sun.
  float sunward = dot(ray, toSun);
  float sheen = clamp(sunward * 25.0 - 24.0, 0.0, 1.0);
  float flash = smoothstep(0.986, 0.996, sunward - 0.25 * dot(ripples, ripples));
  vec3 color = mix(mix(depth, image, mirrored), min(sqrt(sunColor), 1.0), sunShare * (0.12 * sheen + 0.8 * flash));
#ifdef WET
  color = mix(color, Develop(kFoam * light, worldPosition), gale * Whitecaps(worldPosition.xz, lean));
#endif
  result = vec4(color, 1.0 - keepsShade);
}
#endif
