// Pools and basins. art/city/ripples.py makes the picture of their waves and tells what it holds.
#include "include/Surface.glsl"
#pragma texture _Ripples

#ifdef FRAGMENT
uniform sampler2D _Ripples;

const float kSwellMetres = 12.7;  // the picture's side, in each of its two sizes
const float kRippleMetres = 2.0;
const float kSteep = 0.13;
const float kMostMirrored = 0.5;
const float kBurntOut = 0.5;

void main() {
  Surface surface = ThisSurface();
  vec3 swell = texture(_Ripples, worldPosition.xz / kSwellMetres + seconds * vec2(0.045, 0.016)).rgb;
  vec2 turned = mat2(0.8, 0.6, -0.6, 0.8) * worldPosition.xz;
  vec3 ripples = texture(_Ripples, turned / kRippleMetres - seconds * vec2(0.025, 0.04)).rgb;
  vec2 lean = (swell.rg + ripples.rg - 1.0) * kSteep;

  // Lamps under water would burn out its waves. On the floor lies a net of light.
  surface.light /= 1.0 + max(max(surface.light.g, surface.light.b) - 1.0, 0.0) * kBurntOut;
  float net = min(swell.b, ripples.b) * 3.0 - 0.35;
  surface.light *= max(1.0 + dot(lean, toSun.xz) * 3.0 + net * 0.5, 0.3);

  surface.normal = normalize(vec3(lean.x, 1.0, lean.y));
  surface.grazing = 1.0 - clamp(dot(surface.normal, surface.toEye), 0.0, 1.0);
  float mirrored = min(Mirroring(surface), kMostMirrored);
  vec3 light = mix(surface.color.rgb * surface.light, MirroredSky(surface), mirrored);
  result = vec4(Shown(surface, light), 1.0 - keepsShade);
}
#endif
