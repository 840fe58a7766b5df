// Splinters of glass. One looks through them; their broken edges are bright, and few at a time flash as they turn the sun
// or a lamp to the eye.
#pragma blend alpha
#pragma twoSided
#include "include/Surface.glsl"

#ifdef FRAGMENT
// Along the surface, to where the value grows.
vec3 Uphill(float value) { return dFdx(worldPosition) * dFdx(value) + dFdy(worldPosition) * dFdy(value); }

void main() {
  Surface surface = ThisSurface();
#ifdef TEXTURED
  vec2 fromHeart = mainUv * 2.0 - 1.0;
  vec3 outwards = Uphill(dot(fromHeart, fromHeart));
  float nearEdge = length(fromHeart);
  float edge = smoothstep(0.6, 0.95, surface.color.a);
  float whole = min(surface.color.a * 2.0, 1.0);
#else
  float nearEdge = surface.color.a;
  vec3 outwards = Uphill(nearEdge);
  float edge = smoothstep(0.84, 0.95, nearEdge);
  float whole = 1.0;
#endif
  outwards = normalize(outwards + 1e-9);
  vec3 normal = normalize(cross(dFdx(worldPosition), dFdy(worldPosition)));
  if (dot(normal, surface.toEye) < 0.0) normal = -normal;
  surface.normal = normalize(normal + outwards * (nearEdge * 0.25));  // a little curved, so a flash never fills one
  surface.grazing = 1.0 - max(dot(surface.normal, surface.toEye), 0.0);
  vec3 ray = reflect(-surface.toEye, surface.normal);
  // The sun, and the bright sky over the street, which reaches into the shade.
  float flash = ToThe8th(max(dot(ray, normalize(toSun + vec3(0.0, 0.3, 0.0))), 0.0));
  float gleam = ToThe8th(max(ray.y, 0.0));
  flash *= flash * flash;
  gleam *= gleam;
  vec3 mirrored = mix(ambientBelow, SkyColor(ray), clamp(ray.y * 3.0 + 0.5, 0.0, 1.0));
  vec3 light = surface.color.rgb * (mirrored + lampLight * 0.2) + (sunColor * surface.sunShare * 5.0 + 0.6) * flash + (skyTop + skyHorizon + 0.15) * gleam;
  // Of the edges those are bright that face the light.
  float lit = smoothstep(-0.3, 0.9, dot(outwards, normalize(toSun + vec3(0.0, 0.6, 0.0))));
  light += edge * lit * (ambientAbove + lampLight * 0.3 + sunColor * (0.4 * surface.sunShare) + 0.2);
  // By night too the glass itself is seen, not only its outline.
  light += surface.color.rgb * (0.05 + ambientAbove * 0.2 + lampLight * 0.1) * (1.0 - edge);
  float there = mix(0.3 + 0.5 * min(flash + gleam, 1.0) + 0.2 * surface.grazing, 0.35 + 0.4 * lit, edge);
  result = vec4(Shown(surface, light), there * whole);
}
#endif
