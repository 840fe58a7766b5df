// A car's paint under its clear coat. The road leaves dust on its sills and, by `_Dirt`, splashes all over it.
#pragma hard
#pragma property _Dirt 0
#include "include/Surface.glsl"
#include "include/Overhead.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

in vec3 onThing;
uniform float _Dirt;

const vec3 kDust = vec3(0.12, 0.085, 0.055);
const float kBrightest = 0.8;
const float kLamps = 4.0;

float Dirt() {
  vec2 place = onThing.zy * 2.0 + onThing.xx * vec2(1.3, 0.4);
  float spots = 0.5 * Smooth(place * 1.6) + 0.6 * Smooth(place * 5.0) + 0.7 * Smooth(place * 14.0);
  float low = smoothstep(1.1, 0.3, onThing.y);
  return clamp(0.18 * low * low + _Dirt * 0.75 * smoothstep(0.0, 0.5, spots + 0.45 * low), 0.0, 0.85);
}

void main() {
  Surface surface = ThisSurface();
  float dirt = Dirt();
  // Flakes in the paint throw light back to where it comes from, so it darkens towards the edge.
  vec3 paint = surface.color.rgb * (1.15 - 0.45 * surface.grazing);
  vec3 light = Bleached(mix(paint, kDust, dirt) * surface.light, kBrightest);
  light += Overhead(surface, kLamps) * (Mirroring(surface) * (1.0 - dirt));
  result = vec4(Shown(surface, light), Alpha(surface));
}
#endif
