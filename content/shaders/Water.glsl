// Pools and basins: through the surface one sees their tiles, with a net of light on them. art/city/ripples.py makes the
// picture of the waves and tells what it holds.
#include "include/Surface.glsl"
#pragma texture _Ripples

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform sampler2D _Ripples;

const float kSwellMetres = 12.7;  // the picture's side, in each of its two sizes
const float kRippleMetres = 2.0;
const float kSteep = 0.16;
const float kDeep = 1.3;  // metres
const float kRefracted = 0.75;
const float kTile = 0.5;
const float kJoint = 0.025;
const vec3 kSwallowed = vec3(0.55, 0.10, 0.05);  // of each colour's light, by a metre of water
const float kMostMirrored = 0.5;  // or from afar a pool would be as grey as the sky
const float kCalmAslant = 3.5;    // from the side the waves would be drawn out into scratches
const float kBurntOut = 0.8;
const float kSparkling = 0.42;  // how steep waves are that mirror the sun: calm water would be one white patch

// How much of the pixel is a joint between tiles.
float Joints(vec2 bottom) {
  vec2 pixel = fwidth(bottom) + 1e-4;
  vec2 toJoint = abs(fract(bottom / kTile) - 0.5) * kTile;
  vec2 covered = clamp((toJoint - kTile * 0.5 + kJoint) / pixel + 0.5, 0.0, 1.0) * min(kJoint * 2.0 / pixel, 1.0);
  return max(covered.x, covered.y);
}

// The sky, and before it the dark rim of whatever stands around the water.
vec3 MirroredAround(vec3 ray) {
  float heading = atan(ray.x, ray.z);
  float rim = 0.16 + 0.12 * Smooth(vec2(heading * 3.0, 1.0)) + 0.05 * Smooth(vec2(heading * 17.0, 5.0));
  vec3 trees = hazeColor * 0.25 + ambientAbove * vec3(0.05, 0.09, 0.06);
  return mix(trees, SkyColor(ray), smoothstep(rim - 0.03, rim + 0.03, ray.y));
}

void main() {
  Surface surface = ThisSurface();
  vec2 place = worldPosition.xz;
  vec3 swell = texture(_Ripples, place / kSwellMetres + seconds * vec2(0.045, 0.016)).rgb;
  vec2 turned = mat2(0.8, 0.6, -0.6, 0.8) * place;
  vec3 ripples = texture(_Ripples, turned / kRippleMetres - seconds * vec2(0.025, 0.04)).rgb;
  vec2 waves = swell.rg + ripples.rg - 1.0;
  vec2 lean = waves * (kSteep * min(surface.toEye.y * kCalmAslant + 0.08, 1.0));
  vec3 facing = normalize(vec3(lean.x, 1.0, lean.y));

  vec3 under = refract(-surface.toEye, facing, kRefracted);
  float way = kDeep / max(-under.y, 0.3);
  vec2 bottom = place + under.xz * way;
  float far = clamp(fwidth(place.x) + fwidth(place.y), 0.0, 1.0);
  float net = min(texture(_Ripples, bottom / kSwellMetres * 2.0 + seconds * vec2(0.045, 0.016)).b,
                  texture(_Ripples, mat2(0.8, 0.6, -0.6, 0.8) * bottom / kRippleMetres * 0.6 - seconds * vec2(0.02, 0.03)).b);

  // Lamps under water would burn out its tiles.
  vec3 light = surface.light / (1.0 + max(max(surface.light.g, surface.light.b) - 0.6, 0.0) * kBurntOut);
  vec3 tiles = mix(vec3(0.62, 0.80, 0.80), vec3(0.25, 0.42, 0.46), Joints(bottom) * 0.7);
  tiles *= 0.94 + 0.16 * Hashes(vec4(floor(bottom.x / kTile)), vec4(floor(bottom.y / kTile))).x;
  vec3 depth = tiles * exp(-kSwallowed * (way + kDeep)) * (0.85 + (net * 3.0 - 0.6) * 0.45 * (1.0 - far));
  depth = mix(depth, surface.color.rgb, 0.35) * light;

  vec3 ray = reflect(-surface.toEye, facing);
  ray.y = abs(ray.y) + 0.01;
  float away = 1.0 - clamp(dot(facing, surface.toEye), 0.0, 1.0);
  float mirrored = min(0.05 + 0.95 * away * away * away * away, kMostMirrored);
  vec3 sparkling = normalize(vec3(waves.x * kSparkling, 1.0, waves.y * kSparkling));
  float glitter = surface.sunShare * smoothstep(0.9965, 0.9995, dot(sparkling, normalize(toSun + surface.toEye)));
  result = vec4(Shown(surface, mix(depth, MirroredAround(normalize(ray)), mirrored) + sunColor * glitter), 1.0 - keepsShade);
}
#endif
