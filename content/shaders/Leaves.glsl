// A district's trees, bushes, hedges and flowers. Their leaves stay larger than the pixels, so a scope finds finer ones.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

flat VARYING float blooms;

#ifdef VERTEX
const float kPale = 0.12;  // or gardens would glare in the sun

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  float green = smoothstep(-0.02, 0.01, paint.g - max(paint.r, paint.b));
  blooms = 1.0 - green;
  // They stay green under yellow lamps.
  lampLight = mix(lampLight, dot(lampLight, vec3(0.3, 0.6, 0.1)) * vec3(0.65, 0.9, 0.7), 0.7 * green);
  paint.rgb = mix(paint.rgb, vec3(dot(paint.rgb, vec3(0.3, 0.6, 0.1))), kPale * green);
  float white = LyingSnow();
  paint.rgb = mix(paint.rgb, kSnow, white);
  blooms *= 1.0 - white;
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kBrightest = 0.76;
const vec3 kUnderBlossoms = vec3(0.10, 0.23, 0.04);
const float kReddestOnGreen = 1.3;  // or a low sun would turn them yellow
const float kLeafPixels = 5.5;
const float kFinest = 0.07;  // metres
const float kLargest = 2.0;

// How much lighter or darker this leaf is, and whether it covers the place.
vec2 Leaf(vec2 place) {
  place.x += fract(floor(place.y) * 0.618) * 3.0;  // or they would stand in columns
  vec2 cell = floor(place);
  vec4 chance = Hashes(cell.x + vec4(0.0, 31.0, 57.0, 83.0), cell.yyyy);
  vec2 from = place - cell - 0.5 - chance.xy * 0.25;
  vec2 tip = normalize(vec2(chance.z * 3.0, 1.0));
  float along = dot(from, tip);
  float across = dot(from, vec2(tip.y, -tip.x));
  float covers = clamp((0.30 - 1.3 * along * along - abs(across)) * 7.0, 0.0, 1.0);
  return vec2(0.08 + chance.w * 0.30 + across * 0.35, covers);
}

void main() {
  Surface surface = ThisSurface();
  surface.light.r = min(surface.light.r, surface.light.g * kReddestOnGreen + blooms * 4.0);
  vec3 size = abs(surface.normal);
  vec2 place = size.y > 0.7 ? worldPosition.xz : vec2(size.x > size.z ? worldPosition.z : worldPosition.x, worldPosition.y);
  float pixel = dot(eye - worldPosition, surface.toEye) * pixelWidth;
  float leaf = exp2(floor(log2(clamp(pixel * kLeafPixels, kFinest, kLargest))));
  vec2 leaves = place / leaf;

  // Some hang over others, and the gaps between them are dark.
  vec2 behind = Leaf(leaves * 0.8 + 0.4);
  vec2 before = Leaf(leaves);
  float light = mix(mix(-0.24, behind.x - 0.10, behind.y), before.x, before.y);
  float blossom = 0.0;
  if (blooms > 0.0) {
    vec2 cell = floor(leaves * 0.6);
    vec4 chance = Hashes(cell.x + vec4(0.0, 31.0, 57.0, 83.0), cell.yyyy);
    vec2 fromMiddle = leaves * 0.6 - cell - 0.5 - chance.xy * 0.35;
    blossom = clamp((0.36 + chance.z * 0.16 - length(fromMiddle)) * 8.0, 0.0, 1.0);
  }

  vec3 color = mix(surface.color.rgb, mix(kUnderBlossoms, surface.color.rgb * 1.25, blossom), blooms);
  vec3 shown = color * surface.light;
  shown *= Eased(shown, kBrightest) * (1.0 + light * (1.0 - blooms * blossom));
  shown *= kBrightest / max(max(shown.r, kBrightest), max(shown.g, shown.b));
  result = vec4(Develop(shown, worldPosition), Alpha(surface));
}
#endif
