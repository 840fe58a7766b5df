// A district's lawns, fields and sand. Tufts stand upright to whoever looks: each is drawn on the ground where it would
// hide it. They are as large as a few pixels at least, so that a hill has them from afar, and a scope finds finer ones.
#define OWN_VERTEX_STAGE
#define LAMPS_IN_PIXELS
#include "include/Surface.glsl"
#include "include/Lawn.glsl"

VARYING vec2 row;            // counts rows of vines or furrows; how much of the soil between them shows
VARYING float grass;         // how much of it stands here
VARYING float green;         // and how green it is
VARYING float wild;          // whether nobody sows, mows or waters it
flat VARYING float court;    // whether this is a tennis court, which is painted blue
flat VARYING float trodden;  // whether a path runs here, whose middle is at row.x = 0
VARYING vec2 gust;           // which way the wind bends the grass, and how far

#ifdef VERTEX
#include "include/Made.glsl"
#include "include/Plants.glsl"
#include "include/Wind.glsl"

const float kPath = 2.0;        // in art/city/kit.py
const float kWildStep = 4.0;    // one over how much of a step `WILD` is there

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  ShadeAtTips();
  row = uv;
  gust = Wind(worldPosition).xz;
  court = float(paint.b > paint.g && paint.g > paint.r);
  float stuff = (1.0 - color.a) / kMadeStep;
  grass = stuff < float(kSand) - 0.5 ? 1.0 : 0.0;
  wild = clamp((stuff - float(kGrass)) * kWildStep, 0.0, 1.0) * grass;
  LightPlants(smoothstep(0.0, 0.05, paint.g - paint.r), kLawnsPale * smoothstep(0.35, 0.65, worldNormal.y));
  float white = LyingSnow();
  paint.rgb = mix(paint.rgb, kSnow, white);
  green = GreenIn(paint.rgb);
  grass *= 1.0 - white;
  trodden = step(kPath - 0.5, uv.y) * (1.0 - white);
  row.y *= (1.0 - white) * step(uv.y, kPath - 0.5);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kUpright = 1.6;
const float kSteep = 0.82;  // how far up its normal looks: steeper ground would have its tufts drawn out to streaks
const vec3 kSoil = vec3(0.35, 0.25, 0.15);
const vec3 kDust = vec3(0.74, 0.61, 0.40);
const float kPathsHalf = 0.72;  // metres
const vec3 kPoppy = vec3(0.72, 0.08, 0.04);
const vec3 kButtercup = vec3(0.85, 0.60, 0.06);
const vec3 kDaisy = vec3(0.85, 0.84, 0.76);
const vec3 kLupin = vec3(0.36, 0.22, 0.62);
const mat2 kAskew = mat2(0.83, 0.56, -0.56, 0.83);  // streets and houses stand along the axes, where tufts' rows would show
const vec3 kInShade = vec3(0.80, 0.95, 1.15);  // between tufts: warm, or it would be black dashes on gold
const float kTuftPixels = 12.0;
const float kGoldTuftPixels = 15.0;  // through a scope, or dry grass would be a mat of strokes
const float kFewOnGold = 0.35;  // of its cells have a tuft, and more where it is moist
const float kFewOnGreen = 0.75;
const float kInGroups = 4.5;
const float kBend = 0.9;
const vec3 kWorn = vec3(0.85, 0.46, 0.44);  // how much yellower a mown lawn is in one place than in another
const float kGleam = 0.10;  // of grass that the wind lays down
const float kFinest = 0.08;  // metres
const float kNearBy = 1.3;  // how much more blades stand out before who looks at them closely
const float kInSand = 0.15;  // of the blades; so many stand out of snow, too
const float kLargest = 3.2;
const float kTall = 0.52;  // of its cell
const float kFoot = 0.16;  // half of a tuft's width there
const float kLean = 1.4;  // either way
const float kHead = 0.075;
const float kShareWithFlowers = 0.13;

// Of a tuft, each from -0.5 to 0.5.
vec4 ChancesOf(vec2 cell) {
  vec4 mixed = fract(cell.xyxy * vec4(0.1031, 0.1030, 0.0973, 0.1099));
  mixed += dot(mixed, mixed.wzxy + 33.33);  // each depends on both, or a lawn would show the same dots in rows
  return fract((mixed.xxyz + mixed.yzzw) * mixed.zywx) - 0.5;
}

// How much lighter or darker the tuft of this cell is here, and what lies in its shadow. `away` leads up on the screen,
// as far as a tuft of height 1 would hide the ground, and the wind bends it aside. `stands` is the share of cells that have
// one. `bloom` tells whether this is the head of a flower.
float Tuft(vec2 place, vec2 away, float reach, float bend, vec2 shadow, float pixel, float stands, out float bloom) {
  place += abs(fract(place.yx * vec2(0.31, 0.37) + place * vec2(0.11, -0.13)) - 0.5) * 1.5;  // or they would stand in rows
  vec2 cell = floor(place);
  vec4 chance = ChancesOf(cell);
  float isThere = step(chance.z + 0.5, stands);
  vec2 from = place - cell - 0.5 - chance.xy * 0.38;
  float up = dot(from, away) / reach + kTall * 0.5;
  float across = away.x * from.y - away.y * from.x - (bend + chance.y * kLean) * max(up, 0.0);
  float fan = across / (kFoot + max(up, 0.0));  // from one root its blades part
  float blade = abs(fract(fan * 3.5 + chance.z) - 0.5);
  float top = kTall * (0.95 + chance.w * 1.9) * (1.0 - fan * fan) * (1.0 - blade * 1.1) * isThere;
  float covers = clamp(min(top - up, up * 2.0) / pixel + 0.5, 0.0, 1.0);
  vec2 fromHead = vec2(across - chance.z * 0.3, up - kTall * 0.9);
  bloom = clamp((kHead - length(fromHead)) / pixel + 0.5, 0.0, 1.0) * step(chance.y, kShareWithFlowers - 0.5);
  vec2 inShade = from + away * (reach * kTall * 0.5) - shadow;
  float shaded = clamp(0.9 + chance.w * 1.8 - dot(inShade, inShade) * 22.0, 0.0, 1.0) * min(reach, 1.0) * isThere;
  return mix(-0.25 * shaded, up * 1.3 - 0.22 + chance.z * 0.25 + blade * 0.3, covers);
}

void main() {
  Surface surface = UnlitSurface();
  vec3 facing = surface.normal;
  // Blades stand upright on a slope, too, and hide where one piece of ground meets the next.
  surface.normal = normalize(surface.normal + vec3(0.0, kUpright * grass, 0.0));
  LightUp(surface);
  bool level = facing.y > kSteep;
  vec2 ground = worldPosition.xz;
  vec2 place = level ? ground : vec2(abs(facing.x) > abs(facing.z) ? worldPosition.z : worldPosition.x, worldPosition.y);
  vec2 seen = level ? -surface.toEye.xz : vec2(0.0, 1.0);
  float run = max(length(seen), 1e-3);
  float reach = level ? clamp(run / max(surface.toEye.y, 0.05), 0.3, 1.3) : 1.0;
  vec2 away = seen / run;
  vec2 shadow = kAskew * toSun.xz * -0.16;

  // Where a garden ends, its green runs out in tongues, and on gold the tufts stand in groups.
  float patches = Smooth(ground * 0.31);
  float cushions = Smooth(place * 1.7);
  float ragged = patches + 0.6 * cushions;
  float watered = smoothstep(0.35, 0.65, green + ragged * 1.6 * green * (1.0 - green));
  float gold = wild * (1.0 - watered);
  float stands = mix(kFewOnGreen, kFewOnGold, gold) + kInGroups * ragged;

  float pixel = dot(eye - worldPosition, surface.toEye) * pixelWidth;
  float octave = log2(clamp(pixel * mix(kTuftPixels, kGoldTuftPixels, gold * (1.0 - smoothstep(0.01, 0.04, pixel))), kFinest, kLargest));
  float lower = floor(octave);
  float cells = exp2(-lower);
  float change = octave - lower;
  float bend = (away.x * gust.y - away.y * gust.x) * kBend;
  vec2 grid = kAskew * place * cells;
  away = kAskew * away;
  float fineBloom;
  float coarseBloom;
  float fine = Tuft(grid, away, reach, bend, shadow, pixel * cells * 2.0, stands, fineBloom);
  float coarse = Tuft(grid * 0.5 + 0.37, away, reach, bend, shadow, pixel * cells, stands, coarseBloom);
  float tufts = mix(fine, coarse, change) * clamp(1.6 - pixel * 2.0, 0.0, 1.0) * (1.6 + kNearBy * clamp(1.2 - pixel * 60.0, 0.0, 1.0));
  float between = abs(fract(row.x) - 0.5) * 2.0;
  float rowPixel = fwidth(row.x) * 2.0;
  float soil = mix(clamp((between - 0.55) / max(rowPixel, 0.12) + 0.5, 0.0, 1.0), 0.45, clamp(rowPixel - 0.5, 0.0, 1.0)) * row.y;

  vec3 color = mix(surface.color.rgb, kSoil, soil);
  float dust = 0.0;
  if (trodden > 0.0) {  // grass grows into a path from its sides, and some in its middle
    float edge = kPathsHalf + Smooth(place * 0.9) * 0.9 + Smooth(place * 3.7) * 0.55;
    dust = clamp((edge - abs(row.x)) * 3.5 + tufts * 0.6, 0.0, 1.0) * trodden;
    color = mix(color, kDust * (1.0 + Smooth(place * 9.0) * 0.25), dust * 0.92);
  }
  // It ends in tongues and islands.
  float covered = smoothstep(0.35, 0.65, grass + patches * 5.0 * grass * (1.0 - grass));
  float lush = mix(kInSand * (1.0 - court), 1.0, covered) * (1.0 - 0.8 * dust);
  float drift = Smooth(ground * 0.09 + 7.0);
  if (court > 0.5) {
    color *= 1.0 + Smooth(place * 55.0) * clamp(0.5 - pixel * 20.0, 0.0, 0.3);
  } else {
    color = Grown(color, watered * (1.0 - soil), patches, drift, cushions * clamp(1.2 - pixel * 2.5, 0.0, 0.8), lush, wild);
    color *= 1.0 + lush * kGleam * (gust.x + gust.y);
    // Or a mown lawn would be one even green.
    color *= 1.0 + (1.0 - wild) * watered * lush * (kWorn * (patches + cushions) - kWorn * 0.5 * abs(drift));
  }
  // Flowers stand in drifts, each of one kind.
  float bloom = mix(fineBloom, coarseBloom, change) * smoothstep(0.02, 0.12, abs(drift)) * lush * (1.0 - row.y) * float(level);
  vec3 petals = drift < 0.0 ? mix(kPoppy, kButtercup, step(-0.16, drift)) : mix(kDaisy, kLupin, step(0.16, drift));
  color = mix(color, petals, bloom * step(0.5, watered));
  tufts *= 1.0 - bloom;
  vec3 light = LitLawn(color, surface.light, watered, grass * (1.0 - bloom));
  vec3 tip = tufts < 0.0 ? kInShade : mix(kStrawTip, kGreenTip, watered);
  light *= 1.0 + tip * (tufts * lush * (0.75 + 0.25 * surface.sunShare));
  light *= kBrightest / max(max(light.r, kBrightest), max(light.g, light.b));
  result = vec4(Develop(light, worldPosition), Alpha(surface));
}
#endif
