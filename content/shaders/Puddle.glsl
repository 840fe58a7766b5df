// Puddles on a district's ground: a film of water that mirrors the sky, and through which one sees the wet ground. The
// vertices' alpha falls to 0 towards the shore, which the ground's hollows fray.
#pragma blend alpha
#pragma onSurface
#include "include/Surface.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kShore = 0.30;
const float kShallow = 0.12;   // so deep it is until it mirrors all that it can
const float kBorder = 0.35;    // as wide as that much depth
const vec2 kWetShade = vec2(0.24, 0.56);  // how much darker damp ground is, and ground under water
const float kFreezes = 0.2;
const vec2 kMirrored = vec2(0.05, 0.85);  // from above, and along the water

// With its clouds, or a puddle would be one flat colour.
vec3 MirroredClouds(vec3 ray) {
  vec2 drift = ray.xz * (2.2 / (ray.y + 0.3)) + worldPosition.xz * 0.25;
  float cloud = smoothstep(-0.05, 0.35, Smooth(drift) + 0.5 * Smooth(drift * 2.7));
  return mix(SkyColor(ray), ambientAbove * 0.9 + sunColor * 0.2, cloud * 0.6);
}

void main() {
  vec2 place = worldPosition.xz;
  float depth = paint.a + 0.5 * Smooth(place * 0.8) + 0.25 * Smooth(place * 2.3) + 0.1 * Smooth(place * 7.0) - kShore;
  float water = smoothstep(0.0, kShallow, depth);
  float damp = smoothstep(-kBorder, 0.0, depth);

  Surface surface = ThisSurface();
  vec3 ray = reflect(-surface.toEye, surface.normal);
  vec3 sky = MirroredClouds(normalize(vec3(ray.x, abs(ray.y) + 0.02, ray.z)));
  float glitter = surface.sunShare * smoothstep(0.996, 0.9995, dot(ray, toSun));
  float mirrored = water * mix(kMirrored.x, kMirrored.y, pow(surface.grazing, 4.0));
  float hidden = mirrored + (1.0 - mirrored) * mix(damp * damp * kWetShade.x, kWetShade.y, water);
  vec3 light = (sky + lampLight * 0.5) * mirrored + sunColor * (glitter * water);
  result = vec4(Develop(light / max(hidden, 0.01), worldPosition), hidden);
  result.a *= 1.0 - smoothstep(0.0, kFreezes, snow);
}
#endif
