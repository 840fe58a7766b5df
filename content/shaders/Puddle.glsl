// Puddles on a district's ground: still water that mirrors the sky, with a wet border. The vertices' alpha falls to 0
// towards the shore, which the ground's hollows fray.
#pragma blend alpha
#pragma onSurface
#include "include/Surface.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kShore = 0.30;
const float kBorder = 0.20;    // as wide as that much depth
const float kDampShade = 0.42;
const float kFreezes = 0.2;
const vec2 kMirrored = vec2(0.30, 0.92);  // from above, and along the water

// With its clouds, or a puddle would be one flat colour.
vec3 MirroredClouds(vec3 ray) {
  vec2 drift = ray.xz * (2.2 / (ray.y + 0.3)) + worldPosition.xz * 0.25;
  float cloud = smoothstep(-0.05, 0.35, Smooth(drift) + 0.5 * Smooth(drift * 2.7));
  return mix(SkyColor(ray), ambientAbove * 0.9 + sunColor * 0.25, cloud * 0.8);
}

void main() {
  vec2 place = worldPosition.xz;
  float depth = paint.a + 0.55 * Smooth(place * 0.8) + 0.2 * Smooth(place * 3.1) - kShore;
  float water = smoothstep(-0.01, 0.03, depth);
  float damp = smoothstep(-kBorder, 0.0, depth);

  Surface surface = ThisSurface();
  vec3 ray = reflect(-surface.toEye, surface.normal);
  vec3 sky = MirroredClouds(normalize(vec3(ray.x, abs(ray.y) + 0.02, ray.z)));
  float glitter = surface.sunShare * smoothstep(0.996, 0.9995, dot(ray, toSun));
  vec3 bottom = surface.color.rgb * surface.light;
  float mirrored = mix(kMirrored.x, kMirrored.y, surface.grazing * surface.grazing);
  vec3 light = mix(bottom, sky + lampLight * 0.5, mirrored) + sunColor * glitter;
  result = vec4(Develop(mix(bottom * 0.3, light, water), worldPosition), mix(damp * kDampShade, 0.94, water));
  result.a *= 1.0 - smoothstep(0.0, kFreezes, snow);
}
#endif
