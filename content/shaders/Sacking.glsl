// Bags of sand: coarse cloth, dented by what lies on it, gathered towards both ends and sewn up there. `uv` is the way along
// a bag from its middle, and around it, in metres. Each begins elsewhere around, so that no two are alike.
#pragma hard
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 onBag;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  onBag = uv;
  paint.rgb = mix(paint.rgb, kSnow, LyingSnow());
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kBrightest = 0.9;
const vec2 kGathered = vec2(0.08, 0.23);  // metres from the middle: from where on, and where most
const float kGathersPerMetre = 13.0;
const float kSeam = 0.236;
const float kStitchesPerMetre = 60.0;
const float kThreadsPerMetre = 210.0;

// The cloth's slope along the bag and around it turns the surface.
vec3 Sloped(vec3 normal, vec2 slope) {
  vec3 right = dFdx(worldPosition);
  vec3 up = dFdy(worldPosition);
  vec4 steps = vec4(dFdx(onBag), dFdy(onBag));
  float area = steps.x * steps.w - steps.y * steps.z;
  if (area == 0.0) return normal;  // a model that doesn't tell the way along its bag
  // Of one length on all faces, or one would see where they meet.
  vec3 along = normalize(right * steps.w - up * steps.y);
  vec3 around = normalize(up * steps.x - right * steps.z);
  return normalize(normal - (along * slope.x + around * slope.y) * sign(area));
}

void main() {
  Surface surface = UnlitSurface();
  vec2 pixel = fwidth(onBag) + 1e-5;
  float coarse = max(pixel.x, pixel.y);

  vec2 dents = vec2(Smooth(onBag * vec2(11.0, 8.0)), Smooth(onBag * vec2(8.0, 13.0) + 31.0));
  float gathered = smoothstep(kGathered.x, kGathered.y, abs(onBag.x));
  float gather = 6.2832 * (onBag.y * kGathersPerMetre + dents.x * 0.9);
  float shown = gathered * clamp(1.5 - coarse * kGathersPerMetre * 3.0, 0.0, 1.0);
  surface.normal = Sloped(surface.normal, dents * 1.3 + vec2(0.0, sin(gather) * 0.55 * shown));
  LightUp(surface);

  float tone = 1.0 + 0.34 * dents.y + 0.16 * cos(gather) * shown;
  // Thread by thread, and the stitches, only from close by.
  vec2 threads = sin(onBag * (3.1416 * kThreadsPerMetre));
  tone += 0.13 * threads.x * threads.y * clamp(1.6 - coarse * kThreadsPerMetre * 2.6, 0.0, 1.0);
  float toSeam = abs(abs(onBag.x) - kSeam);
  float stitch = step(0.35, fract(onBag.y * kStitchesPerMetre));
  tone -= 0.45 * stitch * clamp((0.002 - toSeam) / coarse + 0.5, 0.0, 1.0) * clamp(1.5 - coarse * 150.0, 0.0, 1.0);
  result = vec4(Shown(surface, Bleached(surface.color.rgb * surface.light, kBrightest) * tone), 1.0);
}
#endif
