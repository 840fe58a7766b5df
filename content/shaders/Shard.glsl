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
  result = vec4(Shown(surface, light), min(surface.color.a * (0.55 + (flash + gleam) * 2.0), 1.0));
}
#endif
