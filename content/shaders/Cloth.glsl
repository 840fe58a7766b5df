// Flags in the wind. u is the distance from the pole, v a number of each flag's own.
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

#ifdef VERTEX
void main() {
  float wave = uv.x * 2.9 - seconds * 5.2 + uv.y + position.y * 0.8;
  float gust = sin(uv.x * 0.9 - seconds * 1.3 + uv.y * 2.0);
  float free = sqrt(uv.x);
  vec3 across = LocalNormal();
  vec3 along = cross(across, vec3(0.0, 1.0, 0.0));
  PlaceVertex(across * (sin(wave) * 0.16 + gust * 0.14) * free + vec3(0.0, (gust + cos(wave) * 0.4) * 0.05 * uv.x, 0.0),
              across + along * cos(wave) * 0.6 * free);
}
#endif

#ifdef FRAGMENT
void main() {
  Surface surface = ThisSurface();
  vec3 throughIt = sunColor * (max(-dot(surface.normal, toSun), 0.0) * 0.5);
  result = vec4(Shown(surface, surface.color.rgb * (surface.light + throughIt)), 1.0);
}
#endif
