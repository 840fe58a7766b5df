// A district's ground, walls and roofs. The vertices' alpha tells what they are made of, and joints and grain appear as
// they become larger than the pixels.
#pragma hard
#pragma mirrors whenWet
#define OWN_VERTEX_STAGE
#define LAMPS_IN_PIXELS
#include "include/Surface.glsl"

flat VARYING vec4 bond;     // stones to a metre, across and up; half a joint's width in metres; each course's shift
flat VARYING vec4 finish;  // how dark joints are; how much stones differ; strength of the stains, of the grit
#ifdef WET
flat VARYING float standsWater;  // 0 where it runs off between planks
#endif

#ifdef VERTEX
#include "include/Made.glsl"
#include "include/Wind.glsl"

// In the order of include/Made.glsl. Grass stands for leaves too, and felt for sand: the meadow's shader has more for it.
const vec4 kBonds[12] = vec4[](
    vec4(0.7, 1.3, 0.0, 0.0),      // paint, on wood, metal and cloth: no seams
    vec4(1.2, 1.6, 0.010, 0.5),    // slabs
    vec4(3.6, 4.8, 0.012, 0.5),    // setts
    vec4(0.11, 0.27, 0.012, 0.37), // asphalt
    vec4(3.0, 8.0, 0.009, 0.5),    // brick
    vec4(0.6, 0.9, 0.0, 0.5),      // plaster
    vec4(1.0, 2.2, 0.009, 0.5),    // ashlar
    vec4(0.45, 6.0, 0.006, 0.37),  // planks
    vec4(4.0, 5.5, 0.014, 0.5),    // pantiles
    vec4(0.2, 0.7, 0.012, 0.37),   // roofing felt, concrete, sand
    vec4(1.0, 1.0, 0.0, 0.0),      // grass and leaves
    vec4(2.6, 0.1, 0.018, 0.0));   // sheet metal, panelling
const vec4 kFinishes[12] = vec4[](
    vec4(0.0, 0.0, 0.05, 0.03),
    vec4(0.50, 0.30, 0.28, 0.13),
    vec4(0.44, 0.32, 0.18, 0.10),
    vec4(0.25, 0.12, 0.12, 0.32),
    vec4(-0.75, 0.42, 0.20, 0.12),
    vec4(0.0, 0.0, 0.23, 0.13),
    vec4(0.42, 0.26, 0.24, 0.12),
    vec4(0.58, 0.32, 0.12, 0.08),
    vec4(0.48, 0.34, 0.20, 0.06),
    vec4(0.30, 0.12, 0.30, 0.14),
    vec4(0.0, 0.0, 0.42, 0.36),
    vec4(0.34, 0.09, 0.16, 0.04));

const vec4 kCreased = vec4(0.0, 0.0, 0.42, 0.03);  // the finish of cloth, whose creases run down

const float kTrodden = 0.45;
const float kAsphaltPale = 1.75;  // or roads would be black beside pale pavements
const float kLeavesPale = 0.22;  // or gardens would glare in the sun

const vec4 kInSnow = vec4(0.03, 0.03, 0.34, 0.10);  // drifts, and where people have walked
const vec4 kSnowOnRoads = vec4(0.03, 0.03, 1.1, 0.25);  // wheels leave patches of it
const float kFoldsInSnow = 0.3;
const float kHangs = 100.0;  // in art/city/kit.py
const float kSeamless = 0.12;  // half of what it says there
const float kBlown = 0.30;
const float kBeyondCloth = 6.0;  // metres
const float kThroughCloth = 0.5;

// Cloth is as bright behind as the sun on its other side makes it. What stands near by throws no shadow on it: that of a
// railing would be a zigzag over a parasol's ribs.
void ShineThrough() {
  vec3 beyond = worldPosition + toSun * kBeyondCloth;
  inWholeShadow = (worldToWholeShadow * vec4(beyond, 1.0)).xyz;
  inFocusShadow = (worldToFocusShadow * vec4(beyond, 1.0)).xyz;
  float behind = -dot(worldNormal, toSun);
  if (behind <= 0.0 || snow > 0.0) return;  // or it would lie on the back, too
  worldNormal += 2.0 * behind * toSun;
  paint.rgb *= mix(1.0, kThroughCloth, min(behind * 4.0, 1.0));
}

void main() {
  float made = (1.0 - color.a) / kMadeStep;
  int stuff = int(made + 0.5);
  bool isSeamless = made - float(stuff) > kSeamless;
  bool isCanvas = stuff == kCanvas;
  bool hangs = isCanvas && uv.x == kHangs;
  // Nobody sits under a parasol in the snow. `uv` leads from its pole to this corner.
  bool isFolded = isCanvas && snow > kFoldsInSnow && !hangs;
  vec3 sway = vec3(0.0);
  if (isFolded) sway = vec3(uv.x * 0.9, -0.65 * length(uv), uv.y * 0.9);
  if (hangs) sway = Wind(position) * (uv.y * kBlown);
  PlaceVertex(sway, isFolded ? normalize(vec3(-uv.x, 0.1, -uv.y)) : LocalNormal());
  if (isCanvas) {
    ShineThrough();
    stuff = kPaint;
  }
  if (stuff == kSand) stuff = kFelt;
  if (stuff == kLeaves) stuff = kGrass;
  bond = kBonds[stuff];
  finish = isCanvas ? kCreased : kFinishes[stuff];
#ifdef WET
  standsWater = stuff == kPlanks ? 0.0 : 1.0;
#endif
  if (isSeamless) {  // nor has it rained there
    bond.w *= step(0.001, bond.z);
    finish.zw *= 0.5;
  }
  if (stuff == kGrass) {
    paint.rgb = mix(paint.rgb, vec3(dot(paint.rgb, vec3(0.3, 0.6, 0.1))), kLeavesPale);
    // They stay green under yellow lamps.
    lampLight = mix(lampLight, dot(lampLight, vec3(0.3, 0.6, 0.1)) * vec3(0.65, 0.9, 0.7), 0.7);
  }
  if (stuff == kAsphalt) paint.rgb = mix(paint.rgb, vec3(dot(paint.rgb, vec3(0.3, 0.6, 0.1))), 0.5) * kAsphaltPale;
  float white = LyingSnow() * (stuff == kAsphalt ? kTrodden : 1.0);
  paint.rgb = mix(paint.rgb, kSnow, white);
  finish = mix(finish, stuff == kAsphalt ? kSnowOnRoads : kInSnow, white);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

// Linear light that the screen shows as 222 or so: a white suit is brighter than any wall.
const float kBrightest = 0.76;
const float kStainsPerMetre = 1.7;
const float kGritPerMetre = 36.0;
const vec2 kChipsPerMetre = vec2(130.0, 47.0);
const float kChipped = 1.3;
const float kWearPerMetre = 0.23;
const float kGritVanishes = 0.046;  // metres to a pixel
const vec2 kRunDown = vec2(1.5, 0.16);
const float kOnWalls = 1.2;

const float kWithinReach = 0.025;  // metres to a pixel
const float kFlaked = 0.07;
const float kSeam = 0.004;  // metres

const vec3 kDirtTakes = vec3(0.86, 1.0, 1.22);  // most of the blue
const float kDarkest = 0.35;

// What only shows from close by, where a wall would else be one blank slab: flakes of an older coat where it is stained,
// and on what has no joints the seams of its sheets, or scored lines. Their edges are sharp at any distance.
float Weathered(vec2 place, float coarse, float stains) {
  float flakes = kFlaked * clamp((stains - 0.12) / (coarse * 2.0), 0.0, 1.0);
  float seam = 0.0;
  if (bond.z == 0.0 && bond.w > 0.0) {
    vec2 sheets = place * bond.xy;
    sheets.x += floor(sheets.y) * bond.w;
    vec2 toSeam = (fract(sheets + 0.5) - 0.5) / (bond.xy * max(coarse, kSeam));
    vec2 shown = 0.10 * clamp(1.5 - abs(toSeam - 1.6), 0.0, 1.0) - 0.26 * clamp(1.5 - abs(toSeam), 0.0, 1.0);
    seam = shown.x + shown.y;
  }
  return min(2.0 - 2.0 * coarse / kWithinReach, 1.0) * (flakes + seam);
}

// By how much the paint is lighter or darker here. Stains and wear that are seen from the side would be drawn out into
// long streaks, so they fade.
float Pattern(vec3 facing, float grazing) {
  vec3 size = abs(facing);
  vec2 place = size.y > 0.92 ? worldPosition.xz : size.x > size.z ? worldPosition.zy : worldPosition.xy;
  vec2 pixel = fwidth(place) + 1e-4;
  float coarse = max(pixel.x, pixel.y);

  vec2 stones = place * bond.xy;
  stones.x += floor(stones.y) * bond.w;
  vec2 stone = floor(stones);
  vec2 toEdge = (0.5 - abs(stones - stone - 0.5)) / bond.xy;
  // A joint finer than a pixel is drawn a pixel wide, and so much fainter.
  vec2 joint = clamp((max(pixel * 0.5, bond.z) - toEdge) / pixel + 0.5, 0.0, 1.0) * min(2.0 * bond.z / pixel, 1.0);
  float stonesShow = clamp(1.5 - 3.0 * max(pixel.x * bond.x, pixel.y * bond.y), 0.0, 1.0);

  // Askew, so that neither lines up with the joints. Down a wall the rain draws stains out.
  vec2 askew = mat2(0.8, 0.6, -0.6, 0.8) * place;
  vec2 run = size.y > 0.5 ? askew : place * kRunDown + place.yx * 0.05;
  float stains = Smooth(run * kStainsPerMetre) * clamp(1.2 - coarse * 4.0, 0.0, 1.0) * (size.y > 0.5 ? 1.0 : kOnWalls);
  // Grit close by. From where that is too fine, the broad patches that feet, tyres and rain leave.
  bool afar = coarse > kGritVanishes;
  float strength = afar ? min((coarse - kGritVanishes) * 20.0, 1.5) * finish.z
                        : min(2.0 - coarse * (2.0 / kGritVanishes), 0.9) * finish.w;
  float grain = Smooth(afar ? run * kWearPerMetre : askew * kGritPerMetre) * strength;
  // The chips that all of this consists of, in two sizes, each from where one sees it.
  vec2 small = floor(askew * kChipsPerMetre.x + grain * 9.0);
  vec2 large = floor(askew.yx * kChipsPerMetre.y - grain * 5.0);
  vec4 chances = Hashes(vec4(stone.x, small.x, large.x, 0.0), vec4(stone.y, small.y, large.y, 0.0));
  vec2 chips = chances.yz * clamp(1.5 - (pixel.x + pixel.y) * kChipsPerMetre, 0.0, 1.0);
  grain += (chips.x + chips.y) * finish.w * kChipped;
  float tone = chances.x;
  float near = coarse < kWithinReach ? Weathered(place, coarse, stains) : 0.0;
  float soiled = (stains * finish.z + grain) * (1.0 - smoothstep(0.5, 0.9, grazing));
  return 1.0 + (tone * finish.y - max(joint.x, joint.y) * finish.x) * stonesShow + soiled + near;
}

#ifdef WET
uniform sampler2D seaMirror;

const float kPoolsPerMetre = 0.3;
const vec2 kDriesAway = vec2(250.0, 700.0);  // metres: on far hills pools would be a grain
const float kRippled = 0.012;  // of the mirror's height, by drops
const float kStreak = 0.02;
const float kDull = 0.55;  // what is dark is seen less than what shines
const float kGloss = 1.2;
const float kFilmBlurs = 1.5;  // of the mirror's copies
const vec2 kFromAbove = vec2(0.60, 0.86);  // the rise of the way to the eye over which mirrored things fade
const float kLeftFromAbove = 0.15;

// Rain darkens stone, and stands in pools that mirror what is around them. Between the pools a film does so, dimly.
// Gives what is on the screen.
vec3 Rained(Surface surface, vec3 light) {
  vec2 place = worldPosition.xz * kPoolsPerMetre;
  float pool = standsWater * smoothstep(-0.06, 0.16, Smooth(place) + 0.45 * Smooth(place * 3.1));
  float film = wet * smoothstep(0.6, 0.95, surface.normal.y) * (0.55 + 0.45 * pool);
  film *= 1.0 - smoothstep(kDriesAway.x, kDriesAway.y, distance(eye, worldPosition));
  vec3 shown = Develop(light * (1.0 - 0.58 * film), worldPosition);
  float share = 1.0;
  vec3 mirrored = Tone(SkyColor(reflect(-surface.toEye, surface.normal)) + lampLight * 0.8);
  if (abs(worldPosition.y - mirrorLevel) < 0.6) {
    // Who looks straight down sees the ground through the water, where houses would lie as torn scraps.
    share = mix(1.0, kLeftFromAbove, smoothstep(kFromAbove.x, kFromAbove.y, surface.toEye.y));
    vec4 seen = worldToSeaMirror * vec4(worldPosition, 1.0);
    float shaken = Smooth(worldPosition.xz * 5.0) * clamp(1.5 - 30.0 * length(fwidth(worldPosition.xz)), 0.0, 1.0);
    vec2 at = seen.xy / seen.w + shaken * (share * share * kRippled);
    // A film draws lights out into streaks towards whoever looks. To look between two copies would be dear.
    float streak = kStreak * (1.0 - 0.7 * pool);
    float blurred = floor(kFilmBlurs * (1.0 - pool) + 0.75);
    mirrored = textureLod(seaMirror, at - vec2(0.0, 0.25 * streak), blurred).rgb * 0.55 +
               textureLod(seaMirror, at - vec2(0.0, 1.6 * streak), blurred).rgb * 0.45;
    mirrored *= kDull + kGloss * mirrored;
  }
  return mix(shown, mirrored, film * share * (0.26 + 0.38 * pool + 0.35 * Mirroring(surface)));
}
#endif

void main() {
  Surface surface = ThisSurface();
  vec3 light = surface.color.rgb * surface.light;
  vec3 pattern = 1.0 + (Pattern(surface.normal, surface.grazing) - 1.0) * kDirtTakes;
  light = min(Bleached(light, kBrightest) * max(pattern, kDarkest), vec3(kBrightest));
#ifdef WET
  vec3 shown = Rained(surface, light);
#else
  vec3 shown = Develop(light, worldPosition);
#endif
  result = vec4(shown, Alpha(surface));
}
#endif
