#pragma blend whereSeeThrough
#pragma twoSided
#include "include/Surface.glsl"
#include "include/Panes.glsl"

#ifdef FRAGMENT
const float kMostMirrored = 0.5;
const float kSunUnderWater = 0.75;

// Two long and two short waves; they flatten where they would be finer than the pixels. "bend" lets them curl, as in a
// basin. At sea they would look like the grain of wood.
vec4 Waves(vec2 place, float pixel, float bend) {
  vec2 bent = place + sin(place.yx * 0.37 + seconds * 0.3) * (1.3 * bend);
  vec4 phases = bent * mat4x2(0.9, 0.5, -0.6, 1.2, 2.9, -1.7, 1.9, 3.7) + seconds * vec4(0.9, 1.1, 1.9, 2.3);
  vec2 slow = sin(phases.xy);
  vec4 waves = vec4(slow, sin(phases.zw + slow.yx * (2.0 * bend)));
  // In open water they have edges.
  waves = mix(clamp(waves * 2.2, -1.0, 1.0), waves, bend);
  return waves * clamp(1.0 - pixel * vec4(0.35, 0.35, 1.0, 1.0), 0.0, 1.0);
}

// What the waves do to the light on a basin's floor: a net of bright lines, which is only drawn where it would be seen.
float LightOnFloor(vec4 waves, float pixel) {
  vec2 lines = abs(waves.zw + waves.yx * vec2(0.5, -0.5));
  float net = max(1.0 - min(lines.x, lines.y), 0.0);
  net *= net;
  return mix(1.0, 0.8 + net * net * 0.75, clamp(1.2 - pixel * 4.0, 0.0, 1.0));
}

// A pane is clear from the front, and the more of a mirror the flatter one looks along it.
vec4 Pane(Surface surface) {
  float gloss = Gloss(surface);
  bool seeThrough = surface.color.a < 0.99;
  vec3 light = mix(surface.color.rgb * surface.light * 0.7, MirroredStreet(surface), seeThrough ? 0.4 + gloss * 0.6 : gloss);
  return vec4(light, seeThrough ? mix(surface.color.a * 0.4, 0.95, gloss * gloss) : 1.0);
}

vec4 Water(Surface surface, float pixel) {
  float basin = smoothstep(0.24, 0.5, surface.color.g);  // or a beach's shallows
  vec4 waves = Waves(worldPosition.xz, pixel, mix(0.35, 1.0, basin));
  // Deep water scatters the sun also to where a shadow falls on it, so that shadow stays faint.
  surface.light += sunColor * (max(dot(surface.normal, toSun), 0.0) * (1.0 - surface.sunShare) * kSunUnderWater * (1.0 - basin));
  // Ripples on a swell; in a basin both run freely.
  vec2 slope = mix(waves.xy * (0.03 + waves.wz * 0.07), (waves.xy + waves.wz * 0.7) * 0.04, basin);
  surface.normal = normalize(surface.normal + vec3(slope.x, 0.0, slope.y));
  surface.grazing = 1.0 - clamp(dot(surface.normal, surface.toEye), 0.0, 1.0);
  surface.light *= 1.0 + slope.x + slope.y;
  surface.light *= mix(1.0, LightOnFloor(waves, pixel) / (1.0 + max(surface.light.g - 0.7, 0.0) * 0.5), basin);
  // Far out one sees the waves' near sides, which mirror less, and so the sea ends in a line.
  return vec4(mix(surface.color.rgb * surface.light, MirroredSky(surface), min(Mirroring(surface) + 0.16 * (1.0 - basin), kMostMirrored)), 1.0);
}

void main() {
  Surface surface = ThisSurface();
  // Level, opaque, blue glass is water.
  bool water = surface.color.a > 0.99 && surface.normal.y > 0.98 && surface.color.b > surface.color.r * 2.0;
  float pixel = length(fwidth(worldPosition.xz));
  vec4 light = water ? Water(surface, pixel) : Pane(surface);
  result = vec4(Shown(surface, light.rgb), light.a);
}
#endif
