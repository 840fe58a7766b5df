#pragma blend whereSeeThrough
#pragma twoSided
#pragma hard
#pragma pane 0.99 1
#include "include/Surface.glsl"
#include "include/Panes.glsl"
#include "include/Hole.glsl"

#ifdef FRAGMENT
// What a goblet or a bottle mirrors is drawn out along it: no more than light above, dark below, and a long glint.
vec3 MirroredInCurve(Surface surface) {
  vec3 ray = reflect(-surface.toEye, surface.normal);
  float glint = smoothstep(0.86, 0.94, dot(normalize(ray.xz + 1e-4), normalize(toSun.xz + 1e-4))) * smoothstep(0.95, 0.6, abs(ray.y));
  vec3 light = ambientAbove + sunColor * (0.5 * surface.sunShare);
  return mix(ambientBelow * 0.35, SkyColor(ray), smoothstep(-0.2, 0.5, ray.y)) + light * (0.7 * glint);
}

// A pane is clear from the front, and the more of a mirror the flatter one looks along it.
void main() {
  Surface surface = ThisSurface();
  const float kRound = 1.5;  // radians for each metre of its surface
  vec3 turned = fwidth(worldNormal);
  vec3 moved = fwidth(worldPosition);
  bool isRound = dot(turned, turned) > kRound * kRound * dot(moved, moved);
  float gloss = Gloss(surface);
  bool seeThrough = surface.color.a < 0.99;
  vec3 light = mix(surface.color.rgb * surface.light * 0.7, isRound ? MirroredInCurve(surface) : MirroredStreet(surface), seeThrough ? 0.4 + gloss * 0.6 : gloss);
  result = Broken(surface, vec4(Shown(surface, light), seeThrough ? mix(surface.color.a * 0.4, 0.95, gloss * gloss) : 1.0));
}
#endif
