#pragma blend whereSeeThrough
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
// The slope of small waves; they flatten where they would be finer than the pixels.
vec2 Ripples(vec2 place, float pixel) {
  vec2 bent = place + sin(place.yx * 0.37 + seconds * 0.3) * 1.3;
  vec4 phases = bent * mat4x2(0.9, 0.5, -0.6, 1.2, 2.9, -1.7, 1.9, 3.7) + seconds * vec4(0.9, 1.1, 1.9, 2.3);
  vec4 waves = sin(phases) * clamp(1.0 - pixel * vec4(0.35, 0.35, 1.0, 1.0), 0.0, 1.0);
  return (waves.xy + waves.wz * 0.7) * 0.04;
}

// What the waves do to the light on a basin's floor: a net of bright lines, which is only drawn where it would be seen.
float LightOnFloor(vec2 place, float pixel) {
  float near = clamp(1.2 - pixel * 4.0, 0.0, 1.0);
  vec2 bent = place * 2.7 + sin(place.yx * 2.3 + seconds * vec2(0.7, -0.9)) * 0.8;
  bent += sin(bent.yx * 1.7 + seconds * vec2(-1.1, 0.8)) * 0.5;
  vec2 lines = abs(sin(bent));
  float net = 1.0 - min(lines.x, lines.y);
  net *= net;
  return mix(1.0, 0.8 + net * net * 0.75, near);
}

void main() {
  Surface surface = ThisSurface();
  bool seeThrough = surface.color.a < 0.99;
  // Level, opaque, blue glass is water.
  bool water = !seeThrough && surface.normal.y > 0.98 && surface.color.b > surface.color.r * 2.0;
  float pixel = length(fwidth(worldPosition.xz));
  vec2 slope = Ripples(worldPosition.xz, pixel) * (water ? 1.0 : 0.0);
  surface.normal = normalize(surface.normal + vec3(slope.x, 0.0, slope.y));
  surface.grazing = 1.0 - clamp(dot(surface.normal, surface.toEye), 0.0, 1.0);
  surface.light *= 1.0 + slope.x + slope.y;
  bool basin = water && surface.color.g > 0.3;
  if (basin) surface.light *= LightOnFloor(worldPosition.xz, pixel) / (1.0 + max(surface.light.g - 0.7, 0.0) * 0.5);
  float mirroring = Mirroring(surface);
  vec3 light = mix(surface.color.rgb * surface.light, MirroredSky(surface), seeThrough ? mirroring * 0.5 : mirroring);
  result = vec4(Shown(surface, light), seeThrough ? mix(surface.color.a, 1.0, mirroring * 0.6) : 1.0);
}
#endif
