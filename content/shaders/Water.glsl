// The sea, canals, pools and basins. art/city/ripples.py makes the picture of their waves and tells what it holds.
#include "include/Surface.glsl"
#pragma texture _Ripples

#ifdef FRAGMENT
uniform sampler2D _Ripples;

const float kMostMirrored = 0.5;
const float kSunUnderWater = 0.75;
const float kSwellMetres = 53.0;  // the picture's side, in each of its two sizes
const float kRippleMetres = 8.3;
const float kGlintMetres = 4.5;
const float kNearPixels = 20.0;  // so many to a metre
const float kRounded = 1.6;      // how much the sea's ripples are blurred, or they would look like felt
const float kInBasin = 0.24;  // of that
const float kSteep = 0.13;
const float kBurntOut = 0.5;

void main() {
  Surface surface = ThisSurface();
  bool isBasin = surface.color.g > 0.42;
  float shallow = smoothstep(0.20, 0.45, surface.color.g);
  vec2 place = worldPosition.xz * (isBasin ? 1.0 / kInBasin : 1.0);
  vec3 swell = texture(_Ripples, place / kSwellMetres + seconds * vec2(0.011, 0.004)).rgb;
  vec2 turned = mat2(0.8, 0.6, -0.6, 0.8) * place;
  vec3 ripples = texture(_Ripples, turned / kRippleMetres - seconds * vec2(0.025, 0.04), isBasin ? 0.0 : kRounded).rgb;
  vec2 slope = ((swell.rg + ripples.rg) - 1.0) * kSteep;

  // Nearby one sees single waves, and from above the sky in their crests.
  float near = clamp(1.5 - distance(eye, worldPosition) * pixelWidth * kNearPixels, 0.0, 1.0) * (1.0 - shallow);
  float glint = 0.0;
  if (near > 0.0) {
    vec2 bent = place / kGlintMetres + slope * 0.6;
    vec3 fine = texture(_Ripples, mat2(0.6, -0.8, 0.8, 0.6) * bent + seconds * vec2(0.03, 0.02)).rgb;
    float farSides = dot(ripples.rg + swell.rg - 1.0, -surface.toEye.xz);
    glint = near * smoothstep(0.05, 0.35, surface.toEye.y) * smoothstep(0.55, 1.05, fine.b + farSides * 1.4);
    slope += ((ripples.rg - 0.5) * 1.5 + (fine.rg - 0.5) * 0.4) * (near * kSteep);
  }

  // Deep water scatters the sun also to where a shadow falls on it, so that shadow stays faint.
  surface.light += sunColor * (max(toSun.y, 0.0) * (1.0 - surface.sunShare) * kSunUnderWater * (1.0 - shallow));
  // Lamps in a pool would burn out its waves.
  surface.light /= 1.0 + max(max(surface.light.g, surface.light.b) - 1.0, 0.0) * kBurntOut * shallow;
  // A wave is lighter on the side that looks to the sun, and on its floor lies a net of light.
  float net = min(swell.b, ripples.b) * 3.0 - 0.35;
  // Its far side mirrors the low sky, its near side shows the depth.
  float farSide = dot(slope, -surface.toEye.xz) * (1.0 - shallow);
  surface.light *= max(1.0 + dot(slope, toSun.xz) * 3.0 + net * shallow * 0.5 + farSide * 4.0, 0.3);

  surface.normal = normalize(vec3(slope.x, 1.0, slope.y));
  surface.grazing = 1.0 - clamp(dot(surface.normal, surface.toEye), 0.0, 1.0);
  // Far out one sees the waves' near sides, which mirror less, and so the sea ends in a line.
  float mirrored = min(Mirroring(surface) + 0.16 * (1.0 - shallow), kMostMirrored);
  vec3 light = mix(surface.color.rgb * surface.light, MirroredSky(surface), mix(mirrored, kMostMirrored, glint));
  result = vec4(Shown(surface, light), 1.0 - keepsShade);
}
#endif
