// Splinters of glass. They mirror the sky, and flash as they turn the sun or a lamp to the eye.
#pragma blend alpha
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
void main() {
  Surface surface = ThisSurface();
  vec3 normal = normalize(cross(dFdx(worldPosition), dFdy(worldPosition)));
  surface.normal = dot(normal, surface.toEye) < 0.0 ? -normal : normal;
  surface.grazing = 1.0 - dot(surface.normal, surface.toEye);
  vec3 ray = reflect(-surface.toEye, surface.normal);
  // The sun, and the bright sky over the street, which reaches into the shade.
  float flash = ToThe8th(max(dot(ray, normalize(toSun + vec3(0.0, 0.3, 0.0))), 0.0));
  float gleam = ToThe8th(max(ray.y, 0.0));
  vec3 mirrored = mix(ambientBelow, SkyColor(ray), clamp(ray.y * 3.0 + 0.5, 0.0, 1.0));
  vec3 light = surface.color.rgb * (mirrored + lampLight * 0.5) + (sunColor * surface.sunShare * 5.0 + 0.6) * flash + (skyTop + skyHorizon + 0.15) * gleam;
#ifdef TEXTURED
  float there = min(surface.color.a * (0.55 + (flash + gleam) * 2.0), 1.0);
#else
  // One looks through a large one. Of its broken edges those are bright that face the light.
  float nearEdge = surface.color.a;
  vec3 outwards = normalize(dFdx(worldPosition) * dFdx(nearEdge) + dFdy(worldPosition) * dFdy(nearEdge) + 1e-9);
  float lit = smoothstep(-0.3, 0.9, dot(outwards, normalize(toSun + vec3(0.0, 0.6, 0.0))));
  float edge = smoothstep(0.84, 0.95, nearEdge);
  light += edge * lit * (ambientAbove + sunColor * (0.4 * surface.sunShare) + 0.2);
  float there = mix(0.14 + 0.3 * min(flash + gleam, 1.0) + 0.2 * surface.grazing, 0.2 + 0.7 * lit, edge);
#endif
  result = vec4(Shown(surface, light), there);
}
#endif
