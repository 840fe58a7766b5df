// People's clothes: the whole vertex stage in place of Surface's, and the folds in the cloth. Include it instead of
// Surface.glsl.
#pragma texture _Folds
#pragma property _SideColor 0 0 0 0
#pragma property _SidePattern 0
#pragma property _Wound 0 0 0 0
#pragma property _Exit 0 0 0 0
#pragma property _Soaked 0
#pragma property _SeaLevel -1000000
#pragma property _Straps 0
#pragma property _Sooty 0
#pragma property _Gloves 0 0 0 0
#pragma property _Sleeves 0 0 0 0
#pragma property _Held 0
#pragma property _OnlyDenim 0
#pragma property _Pallor 0
#pragma option _Wound BLOODY
#pragma option _Straps STRAPPED
#pragma option _Sooty SOOTY
#pragma option _Gloves DRESSED
#pragma option _Held HELD
#pragma option _SideColor DYED
#pragma option _OnlyDenim ONLY_DENIM
#pragma option _Pallor PALLID
#ifdef SKINNED
#define OWN_VERTEX_STAGE
#endif
#include "include/Surface.glsl"

#ifdef SKINNED
VARYING vec2 foldUv;  // across, its whole part tells the material: 0 cloth, 1 skin, 2 silk and hair, 3 leather, 4 metal, 5 an eye
VARYING float weave;  // which pattern the cloth has, from 0 for none: see Woven, and WEAVES of folds.py
VARYING float creased;  // how deeply the look on his face furrows it
VARYING float sunk;  // metres below the surface of the water that he is in, negative above it
VARYING float bent;  // how sharply a joint bends the cloth
VARYING float hung;  // 1 on a skirt that hangs by itself, less on a coat, whose cloth is thicker
VARYING float slack;  // how far it has lost its hang, and lies
VARYING vec3 inRest;  // where skin and cloth lie while the arms hang: metres, y up, facing z

// What this face shows, from 0 to 1, and some the other way down to -1. First: how far the mouth is open, how wide, its
// corners up, brows raised. Then: lids closed, the brows' inner ends up, eyes to his right, and up. Last: lower lids up,
// upper lip up, the mouth's corner and the brow on his left up while those on his right sink. The fourth: how high the
// ground lies below his skirt.
uniform vec4 features[4];

// The shooter's own arms fill much of the picture. They have no face, no hair, and one kind of cloth.
#ifdef HELD
const bool kIsHeld = true;
#else
const bool kIsHeld = false;
#endif

const float kLips = 1.5859;  // how high the mouth is, in rest
const float kEyes = 1.6669;
const float kStill = 0.010;  // foldUv.y of glasses
const float kLids = 0.0025;  // and of upper lids: foldUv.x tells how far each corner sinks when they close
const float kMostLid = 0.0218;
const vec2 kGape = vec2(0.0118, 0.0148);  // and between lips, from the lower one to the upper
const float kCalmLid = 0.20;  // how far lids are closed in a calm face: bare eyeballs would stare
const int kEye = 5;
const float kWidthOfEye = 0.0436;  // in which its places count

uniform float waterLevel;  // of the pool that he is in
uniform float _SeaLevel;   // of the sea, for one who floats in it

#ifdef VERTEX
mat3x4 placedAt;  // by `Placement`, which is so long that all of this would take twice the memory if each place called it

// How far this face differs here from the calm one.
vec3 Grimace() {
  creased = 0.0;
  if (position.z < 0.04 || position.y < 1.515 || abs(uv.y - kStill) < 0.001) return vec3(0.0);
  float side = clamp(position.x / 0.02, -1.0, 1.0);
  float open = features[0].x;
  float wide = features[0].y;
  float smile = features[0].z + 0.7 * features[2].z * side;
  float brows = features[0].w + 0.7 * features[2].w * side;
  float lids = features[1].x;
  float worry = features[1].y;
  float squint = features[2].x;
  float sneer = features[2].y;
  float aside = abs(position.x);
  float overEyes = position.y - kEyes;

  // The lower edge of an eyeball follows its lid.
  float lowerLid = (0.0036 * squint + 0.0012 * max(lids, 0.0)) * smoothstep(-0.001, -0.005, overEyes);
  if (uv.x >= float(kEye)) return vec3(0.0, lowerLid, 0.0);

  float overLips = position.y - kLips;
  float corners = min(aside * aside / 0.0006, 1.0);
  float lower = smoothstep(0.0005, -0.0005, overLips);
  float nearMouth = smoothstep(0.030, 0.004, abs(overLips)) * smoothstep(0.055, 0.026, aside);
  vec3 moved = vec3(0.0);
  moved.y -= 0.028 * open * lower * (1.0 - corners * smoothstep(-0.02, 0.0, overLips));
  moved.z -= 0.004 * open * lower;
  moved.y += (max(wide, 0.0) * open + sneer) * 0.0045 * (1.0 - lower) * (1.0 - corners) * nearMouth;
  moved.y += smile * 0.0115 * corners * nearMouth;
  moved.x += sign(position.x) * (wide * 0.0065 + smile * 0.0020) * min(aside / 0.024, 1.0) * nearMouth;
  moved.z += 0.0030 * max(-wide, 0.0) * nearMouth * (1.0 - corners);

  // Cheeks that rise push themselves out.
  float lifted = max(smile, 0.0) * 0.6 + squint * 0.5 + sneer * 0.4;
  float atCheeks = smoothstep(0.020, 0.006, abs(overEyes + 0.030)) * smoothstep(0.022, 0.034, aside) * smoothstep(0.064, 0.050, aside);
  moved += vec3(0.0, 0.0035, 0.0035) * (lifted * atCheeks);

  float atEyes = smoothstep(0.066, 0.032, overEyes);
  float inner = smoothstep(0.040, 0.012, aside);
  float atBrows = smoothstep(0.008, 0.020, overEyes) * atEyes;
  moved.y += 0.0100 * max(brows, 0.0) * atBrows + 0.0090 * min(brows, 0.0) * atBrows * (0.35 + inner);
  moved.x += sign(position.x) * 0.0042 * min(brows, 0.0) * atBrows * inner;
  moved.y += 0.0100 * worry * atBrows * (inner - 0.35);
  moved.y += max(-lids, 0.0) * (0.0034 * smoothstep(0.0, 0.006, overEyes) * atEyes);
  moved.y += lowerLid * smoothstep(-0.03, -0.01, overEyes);
  float closed = mix(kCalmLid, step(0.0, lids), abs(lids));
  if (abs(uv.y - kLids) < 0.001) moved.y -= closed * fract(uv.x) * kMostLid;

  float onForehead = smoothstep(0.028, 0.044, overEyes) * (max(brows, 0.0) + 0.5 * worry);
  float overNose = smoothstep(0.030, 0.014, aside) * smoothstep(0.050, 0.030, overEyes) * smoothstep(-0.010, 0.004, overEyes) *
                   (max(-brows, 0.0) + 0.7 * worry + 0.5 * sneer);
  float besideEyes = smoothstep(0.034, 0.050, aside) * smoothstep(0.030, 0.015, abs(overEyes)) * (0.8 * squint + 0.5 * max(smile, 0.0));
  float onCheeks = smoothstep(-0.002, -0.014, overEyes) * (0.6 * max(smile, 0.0) + 0.5 * max(-smile, 0.0) + sneer + 0.4 * squint);
  creased = onForehead + overNose + besideEyes + onCheeks;
  creased *= min(creased, 1.1) * smoothstep(0.04, 0.08, position.z);  // a hint of a smile leaves it smooth
  return moved * smoothstep(0.04, 0.08, position.z);
}

const vec2 kLegs = vec2(0.343, 0.677);  // the strip of trousers in the picture of folds

// The hems of jackets lie flat on legs that lie, and the trousers stay below them.
vec3 Pressed() {
  const float kSunk = 0.025;
  float below = smoothstep(0.92, 0.80, position.y) * smoothstep(0.20, 0.30, position.y);
  float underHem = smoothstep(0.80, 0.85, position.y) * smoothstep(1.00, 0.94, position.y);
  if (below + underHem == 0.0 || int(uv.x) == 3 || abs(position.x) > 0.4) return vec3(0.0);
  vec3 upwards = placedAt[1].xyz;
  float thick = mix(0.060, 0.095, smoothstep(0.5, 0.85, position.y));
  float over = max(abs(position.z) - thick, 0.0) * sign(position.z);
  vec3 moved = vec3(0.0, 0.0, -0.9 * over * below * smoothstep(0.5, 0.9, abs(upwards.z)));
  float strip = fract(uv.y);
  bool isTrousers = strip > kLegs.x && strip < kLegs.y;
  if (isTrousers) moved -= LocalNormal() * (kSunk * underHem * smoothstep(0.7, 0.3, abs(upwards.y)));
  return moved;
}

// Belly and hips of one who lies sink in from above, and so does the hem that lies on them: round his legs, which look slender
// from the side, it would stand like the end of a barrel. All that is worn there goes by the hips, or it would part.
vec3 Sagging() {
#ifdef SKINNED
  const float kLess = 0.10;
  const float kLessAbove = 0.13;
  const int kHips = 1;
  float atHips = smoothstep(1.26, 0.90, position.y) * smoothstep(0.72, 0.86, position.y);
  if (atHips == 0.0 || abs(position.x) > 0.3) return vec3(0.0);
  mat3x4 hips = PlacementAt(kHips);
  vec3 upwards = hips[1].xyz;
  vec3 outwards = vec3(position.x, 0.0, position.z);
  float above = smoothstep(-0.5, 0.7, dot(outwards, upwards) / max(length(outwards), 0.01));
  float less = (kLess + kLessAbove * above) * atHips * smoothstep(0.7, 0.3, abs(upwards.y));
  return vec4(outwards * -less, 0.0) * hips;
#else
  return vec3(0.0);
#endif
}

// Hair that hangs beside his face falls on it when he lies: it would stand in the air like the brim of a hat.
vec3 Fallen() {
  const float kHead = 0.076;  // how thick it is below it
  const float kLoose = 0.75;
  float hangs = smoothstep(1.67, 1.57, position.y) * smoothstep(1.46, 1.50, position.y);
  if (hangs == 0.0 || int(uv.x) != 2 || fract(uv.y) < 0.945) return vec3(0.0);
  vec3 upwards = placedAt[1].xyz;
  vec3 outwards = vec3(position.x, 0.0, position.z);
  float far = max(length(outwards), 0.01);
  float above = smoothstep(-0.1, 0.6, dot(outwards / far, upwards)) * smoothstep(0.7, 0.3, abs(upwards.y));
  return outwards * (-max(1.0 - kHead / far, 0.0) * kLoose * hangs * above);
}

// Skirts and coats that one sees from near have bones of their own, which follow those of the body.
bool Hangs() { return bakedLight.a > 0.5; }

// A hem that lies would have teeth where it dips into the ground, and a cape patches of its underside and of the tails
// above it: so the side that one sees from above lies higher, and what is worn nearer to the body.
vec3 OutOfGround() {
  const float kThick = 0.008;
  float height = (vec4(position, 1.0) * placedAt).y;
  float upwards = normalize(vec4(LocalNormal(), 0.0) * placedAt).y;
  float above = smoothstep(-0.2, 0.2, upwards) + 2.0 * smoothstep(0.30, 0.12, length(position.xz));
  return vec3(0.0, max(features[3].x + kThick * above - height, 0.0), 0.0);
}

// Between two bones that point apart, a body is thinner than at rest, but not along the joint's axis.
float Bend() {
  mat3x4 placement = Blend();
  vec3 widths = placement[0].xyz * placement[0].xyz + placement[1].xyz * placement[1].xyz + placement[2].xyz * placement[2].xyz;
  return 1.0 - min(widths.x, min(widths.y, widths.z)) / max(widths.x, max(widths.y, widths.z));
}

// Trousers have too few faces for the creases behind a knee, which would lie there like warts. So light falls on them as on
// a smooth leg, and the picture of their folds creases it.
vec3 Facing() {
  const vec2 kMiddle = vec2(0.1, 0.006);
  float strip = fract(uv.y);
  float atKnee = smoothstep(0.095, 0.060, abs(position.y - 0.515));
  if (atKnee == 0.0 || uv.x >= 1.0 || strip < kLegs.x || strip > kLegs.y) return LocalNormal();
  vec2 outwards = normalize(vec2(abs(position.x), position.z) - kMiddle);
  return mix(LocalNormal(), vec3(outwards.x * sign(position.x), 0.0, outwards.y), atKnee);
}

// What lies behind another part of him still does, by sums that stay true between the corners.
vec4 SeenThroughWater(float level) {
  vec3 image = ImageInWater(worldPosition, level);
  vec3 fromEye = image - eye;
  vec4 deep = WorldToClip(image);
  vec4 surface = WorldToClip(eye + fromEye * ((level - eye.y) / min(fromEye.y, -1e-3)));
  deep.z = deep.w * mix(surface.z / surface.w, deep.z / deep.w, kInOrder);
  return deep;
}

#ifdef HELD
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  hung = slack = creased = bent = 0.0;
  sunk = -1.0;
  inRest = position;
  foldUv = vec2(uv.x, fract(uv.y));
  weave = max(floor(uv.y) - 1.0, 0.0);
}
#else
void main() {
  placedAt = Placement();
  bool hangs = Hangs();
  hung = hangs ? bakedLight.a : 0.0;
  slack = hangs ? smoothstep(0.87, 0.44, abs(placedAt[1].y)) : 0.0;
  vec3 moved = hangs ? vec3(0.0) : Grimace() + Pressed() + Fallen();
  PlaceVertex(Sagging() + (hangs ? OutOfGround() : vec4(moved, 0.0) * placedAt), Facing());
  // The flutes of a skirt would throw shadows on each other in steps, as fine as the map of shadows is. Legs throw theirs
  // as they are before `Pressed`, so it would lie in patches on cloth that is stretched over a knee.
  if (hangs) inFocusShadow += mat3(worldToFocusShadow) * (worldNormal * 0.04 + toSun * 0.14);
  float level = max(waterLevel, _SeaLevel);
  sunk = level - worldPosition.y;
#ifdef AFLOAT
  PlaceAfloat(level);
#else
  if (sunk > 0.0 && eye.y > level) gl_Position = SeenThroughWater(level);
  // All of him comes before the surface by as much, or his trousers would come through his jacket at the waterline.
  if (level > -1e5) gl_Position.z -= 1.1 * kInOrder * (gl_Position.w - gl_Position.z);
#endif
  inRest = position;
  bent = uv.x < 1.0 ? Bend() : 0.0;
  foldUv = uv;
  weave = 0.0;
  if (uv.y >= 2.0) {  // cloth: the whole part tells its weave
    weave = floor(uv.y) - 1.0;
    foldUv.y = fract(uv.y);
  }
  if (uv.x >= float(kEye)) foldUv.y += moved.y / kWidthOfEye;  // its picture stays where it is
}
#endif
#else

uniform sampler2D _Folds;  // red and green: how the cloth slopes, along the picture's sides; blue: how much light is left
uniform vec4 _SideColor;
uniform float _SidePattern;  // see Issued

const vec3 kLuminance = vec3(0.3, 0.6, 0.1);

#ifdef SKINNED
float relief;  // how much brighter or darker the folds are here
#endif

#ifdef BLOODY
uniform vec4 _Wound;  // where a bullet struck, in rest, and how far the blood has spread
uniform vec4 _Exit;   // where it came out, and how far the blow has run through the cloth

float bloody = 0.0;  // how wet with it

// The blow runs through the cloth as a ring of folds, which light from above shows. fromEntry: in rest.
float Shaken(vec3 fromEntry) {
  float metres = length(fromEntry);
  float far = (metres - _Exit.w) * 34.0;
  float fold = far * exp(-0.5 * far * far) + 0.5 * sin(far * 1.7 + 2.0) * exp(-0.3 * far * far);
  float broken = 0.34 + 0.2 * sin(fromEntry.x * 47.0 + 1.0) * sin(fromEntry.y * 39.0);  // or it would look like a bowl's rim
  return 1.0 + broken * fold * (fromEntry.y / max(metres, 0.01) + 0.25) * smoothstep(0.4, 0.1, _Exit.w);
}

// On skin there is a hole, from which a thread of blood runs down. offset: from the hole.
vec3 Bleeding(vec3 color, vec3 offset) {
  const float kHole = 0.006;
  const float kThread = 0.0044;
  float uneven = sin(offset.y * 230.0 + 1.0) + 0.5 * sin(offset.y * 470.0);
  float end = 2.2 * _Wound.w;
  vec3 besideThread = offset + vec3(0.0014 * uneven, clamp(-offset.y, 0.0, end), 0.0);
  float thread = length(besideThread) - kThread * (0.75 + 0.12 * uneven + 0.4 * smoothstep(end - 0.01, end, -offset.y));
  float around = length(offset) * (1.0 + 0.1 * sin(7.0 * atan(offset.y, offset.x + offset.z)));
  float covered = smoothstep(0.0006, -0.0006, min(thread, around - 0.0108));
  bloody = covered;
  color *= mix(vec3(0.62, 0.22, 0.22), vec3(1.0), smoothstep(0.007, 0.021, around));  // it is bruised there
  color = mix(color, vec3(0.15, 0.004, 0.005), 0.92 * covered);
  return mix(vec3(0.012, 0.001, 0.001), color, smoothstep(kHole - 0.0005, kHole + 0.0005, around));
}

// valley: how deep in a fold it is.
vec3 Bloodied(vec3 color, float valley) {
  const float kUnderHem = 0.025;  // so much of his trousers comes out from under a hem as he falls
  vec3 fromEntry = inRest - _Wound.xyz;
  vec3 fromExit = inRest - _Exit.xyz;  // there the stain is a little smaller
  bool isNearExit = dot(fromExit, fromExit) < dot(fromEntry, fromEntry);
  if (int(foldUv.x) == 1 || inRest.y > 1.52) return Bleeding(color, isNearExit ? fromExit : fromEntry);
  if (_Exit.w > 0.0) relief *= Shaken(fromEntry);
  float hole = length(fromEntry);
  vec3 place = inRest;
  bool isOnTrousers = foldUv.x < 1.0 && foldUv.y > 0.343 && foldUv.y < 0.677;
  if (isOnTrousers) {  // the stain goes on below a hem where it ends above
    float under = kUnderHem * smoothstep(0.82, 0.92, _Wound.y);
    place.y += under;
    fromEntry.y += under;
    fromExit.y += under;
  }
  // It runs down, and round him to his sides.
  vec3 spread = vec3(0.8, fromEntry.y < 0.0 ? 0.7 : 1.0, 1.0);
  vec3 strayed = place + 0.014 * sin(place.yzx * 83.0 + 5.0 * sin(place.zxy * 31.0));  // straight waves would cross as a grid
  float uneven = sin(dot(place, vec3(47.0, 21.0, 13.0)) + 1.7) + sin(dot(place, vec3(-28.0, 53.0, 17.0))) +
                 0.7 * sin(dot(strayed, vec3(97.0, -61.0, 41.0))) + 0.7 * sin(dot(strayed, vec3(58.0, 110.0, -37.0))) +
                 0.4 * sin(dot(strayed, vec3(-190.0, 160.0, 90.0))) + 0.4 * sin(dot(strayed, vec3(170.0, 210.0, 60.0)));
  float reach = min(length(fromEntry * spread), 1.2 * length(fromExit * spread)) / _Wound.w + 0.10 * uneven - 0.3 * valley;
  if (reach > 1.2) return color;
  // Threads draw it along, one farther than the next.
  float threads = sin(place.y * 1500.0 + 2.0 * sin(place.x * 90.0)) + sin((place.x + place.z) * 1300.0 + 2.0 * sin(place.y * 70.0));
  reach += 0.05 * threads * clamp(1.5 - fwidth(inRest.y) * 1800.0, 0.0, 1.0);
  float damp = smoothstep(1.1, 0.72, reach);  // there it has only begun to arrive
  float soaked = smoothstep(0.95, 0.25, reach);
  bloody = smoothstep(0.3, 0.8, soaked);
  // One still sees the cloth, its folds and its pattern: they are drenched, not painted over.
  // On red it would hardly show, so the redder the cloth, the darker it gets.
  float isRed = smoothstep(0.25, 0.08, color.g / max(color.r, 0.01));
  vec3 drenched = color * mix(vec3(0.48, 0.055, 0.07), vec3(0.16, 0.012, 0.015), soaked) * mix(1.0, 0.3, isRed) +
                  vec3(0.032, 0.001, 0.002) * damp * mix(1.0, 0.3, isRed);
  color = mix(color, drenched, damp);
  return mix(vec3(0.012, 0.001, 0.001), color, smoothstep(0.005, 0.009, hole + 0.001 * uneven));
}
#endif

#ifdef SOOTY
// What a blast leaves: soot on all that he wears, thinner on his face, by which one knows him, and cloth that is singed, then
// charred, and here and there worn through.
vec3 Sooted(vec3 color) {
  const vec3 kSoot = vec3(0.010, 0.009, 0.009);
  const vec3 kSinged = vec3(0.040, 0.021, 0.011);
  const vec3 kSkin = vec3(0.085, 0.042, 0.030);  // as black as his face
  float coarse = sin(dot(inRest, vec3(17.0, 9.0, 5.0)) + 0.7) + sin(dot(inRest, vec3(-11.0, 19.0, 8.0)) + 2.1) +
                 0.7 * sin(dot(inRest, vec3(31.0, -23.0, 17.0)));
  float fine = sin(dot(inRest, vec3(97.0, -61.0, 41.0))) + sin(dot(inRest, vec3(58.0, 110.0, -37.0))) +
               0.5 * sin(dot(inRest, vec3(-190.0, 160.0, 90.0)));
  bool isSkin = int(foldUv.x) == 1;
  float smudges = sin(dot(inRest, vec3(53.0, 37.0, 19.0)) + 1.0) + sin(dot(inRest, vec3(-41.0, 61.0, 23.0))) + 0.3 * fine;
  float thick = isSkin ? smoothstep(-0.9, 0.9, smudges) : smoothstep(-2.0, 0.3, coarse + 0.35 * fine);
  color = isSkin ? mix(color * 0.85, kSoot, 0.7 * thick) : mix(color * 0.65, kSoot, 0.82 * thick);
  if (foldUv.x >= 1.0) return color;
  float burnt = sin(dot(inRest, vec3(23.0, -14.0, 9.0)) + 4.0) + sin(dot(inRest, vec3(13.0, 27.0, -12.0)) + 1.0) + 0.22 * fine;
  color = mix(color, min(kSinged, 1.3 * color + 0.3 * kSinged), 0.75 * smoothstep(0.5, 1.1, burnt));
  color = mix(color, 0.5 * kSoot, smoothstep(1.0, 1.6, burnt));
  // It frays into threads, and the skin below lies in their shade.
  float threads = sin(inRest.y * 900.0 + 2.0 * sin(inRest.x * 90.0)) + sin((inRest.x + inRest.z) * 800.0);
  burnt += 0.09 * threads * clamp(1.5 - fwidth(inRest.y) * 1100.0, 0.0, 1.0);
  return mix(color, kSkin, smoothstep(1.65, 2.15, burnt));
}
#endif

#ifdef STRAPPED
// The straps of what hangs on his back are painted on whatever he wears, so they can't sink into it: over the shoulders,
// down the chest, and below the arms to the small of the back.
vec3 Strapped(vec3 color) {
  const float kHalf = 0.019;
  const float kAside = 0.098;
  const float kTurn = 0.10;  // the radius of its way from the chest to the side
  const float kBelow = 1.12;
  const vec3 kWebbing = vec3(0.046, 0.038, 0.027);
  float aside = abs(inRest.x);
  if (aside > 0.26 || inRest.y > 1.5) return color;  // an arm, or his head
  float off = abs(aside - kAside);
  if (inRest.y < kBelow + kTurn) {
    vec2 fromCentre = vec2(min(aside - kAside - kTurn, 0.0), inRest.y - kBelow - kTurn);
    off = inRest.z < 0.0 ? abs(inRest.y - kBelow) : abs(length(fromCentre) - kTurn);
  }
  if (off > kHalf + 0.006) return color;
  float pixel = max(fwidth(off), 0.0004);
  vec3 webbing = kWebbing * (1.0 - 0.45 * smoothstep(0.0022, 0.0008, abs(off - kHalf + 0.0045)) - 0.5 * smoothstep(kHalf - 0.002, kHalf, off));
  color *= 1.0 - 0.5 * smoothstep(kHalf + 0.006, kHalf, off);  // its shade
  return mix(color, webbing, clamp((kHalf - off) / pixel + 0.5, 0.0, 1.0));
}
#endif

#ifdef PALLID
uniform float _Pallor;  // see Lit.glsl

// As pale as the dead, in dark clothes: so one makes out head and arms of a figure that is a few pixels wide.
vec3 Pallid(vec3 color) {
  const vec3 kDeadSkin = vec3(0.36, 0.56, 0.24);
  return int(foldUv.x) == 1 ? mix(color, kDeadSkin, 0.9 * _Pallor) : color * (1.0 - 0.45 * _Pallor);
}
#endif

#ifdef DRESSED
// The shooter's own arms wear the colours of his armour; what is of leather keeps its own.
uniform vec4 _Gloves;
uniform vec4 _Sleeves;

vec3 Dressed(vec3 color) {
  const float kSuede = 0.18, kCanvas = 0.10;  // how bright they are in art/weapons/arms.glb
  int material = int(foldUv.x);
  if (material > 1) return color;
  float tone = dot(color, kLuminance) / (material == 1 ? kSuede : kCanvas);
  return ToLinear(material == 1 ? _Gloves.rgb : _Sleeves.rgb) * tone;
}
#endif

// Where it is in rest, when arms hang: metres along the left one or the right one from its shoulder, and below its middle.
vec2 OnArm() {
  const vec2 kShoulder = vec2(0.172, 1.402);
  const vec2 kAlong = vec2(0.669, -0.743);
  vec2 fromShoulder = vec2(abs(inRest.x), inRest.y) - kShoulder;
  return vec2(dot(fromShoulder, kAlong), dot(fromShoulder, vec2(kAlong.y, -kAlong.x)));
}

bool IsHand(vec2 onArm) { return onArm.x > 0.50 && abs(onArm.y) < 0.15; }

bool IsUniform() { return abs(weave - 6.0) < 0.5; }

// How deeply the colour of his side dyes one here. Uniforms are dyed all over, but for white stripes. Of other clothes it takes
// the sleeves, and all that is red, orange or pink, for it might tell of the other side. The rest, and so what armour it is,
// stays.
float Dye(vec3 color) {
  if (IsUniform()) return smoothstep(0.62, 0.48, dot(color, kLuminance));
  int material = int(foldUv.x);
  if (material == 1 || material == kEye || (material == 2 && inRest.y > 1.46) || inRest.y < 0.15) return 0.0;
  float isRed = smoothstep(0.45, 0.32, color.g / max(color.r, 0.01)) * smoothstep(0.02, 0.05, color.r);
  vec2 onArm = OnArm();
  bool isVest = foldUv.y > 1.14 && foldUv.y < 1.5 && fract(foldUv.x) > 0.7;  // its webbing lies there in the picture
  bool canBeSleeve = inRest.y > 0.95 && material == 0 && !isVest && !IsHand(onArm);
  float isSleeve = canBeSleeve ? smoothstep(0.172, 0.180, abs(inRest.x)) * smoothstep(0.085, 0.075, onArm.y) : 0.0;
  return max(isRed, isSleeve);
}
#endif
#endif

#ifdef FRAGMENT
#ifdef SKINNED
const float kSteepest = 1.6;
const float kCrest = 0.6;  // how bright the crests of cloth's folds are, by those of what shines
const float kHeightOfFolds = 2.0;  // in the picture's widths, in which foldUv counts
const float kBrightest = 0.85;
const float kFaded = 0.12;  // no dye is pure
const float kDarkestDye = 0.45;  // on clothes that are nearly black
const float kHidden = 0.014;  // metres of a pattern that the steepest fold swallows
const vec3 kDots = vec3(0.60, 0.62, 0.60);
const vec3 kWhiteWool = vec3(0.68, 0.63, 0.54);
const float kGlove = 0.3;  // how much darker than his sleeves they are
const float kFaceFill = 0.45;
const vec3 kFlush = vec3(0.03, 0.20, 0.26);  // the light that stays in skin
const float kSideFill = 0.5;

// How much of the sun each material mirrors, and how narrowly.
const vec2 kGlosses[6] = vec2[](vec2(0.0, 8.0), vec2(0.09, 14.0), vec2(0.10, 9.0), vec2(0.17, 34.0), vec2(0.9, 80.0), vec2(0.9, 200.0));
const float kHeightOfGleam = 0.5;  // on hair: how far it faces up there
const float kHairGloss = 0.38;  // of silk's: dark hair would have blond strands in a low sun

// Hair and feathers have no inside.
bool IsThin() {
  bool endsInStrands = foldUv.y > 1.0 && foldUv.y < 1.13 && fract(foldUv.x) > 0.5;
  return endsInStrands || (int(foldUv.x) == 2 && inRest.y > 1.46);
}

#ifdef DYED
float dye;  // see Dye
#endif

// Leans the normal along the slopes of the folds.
vec3 Folded(vec3 normal, vec3 stepRight, vec3 stepUp, vec2 slopes) {
  vec2 right = dFdx(foldUv);
  vec2 up = dFdy(foldUv);
  vec3 across = stepRight * up.y - stepUp * right.y;
  vec3 along = stepUp * right.x - stepRight * up.x;
  float turned = sign(right.x * up.y - right.y * up.x);
  across *= turned * inversesqrt(max(dot(across, across), 1e-20));
  along *= turned * inversesqrt(max(dot(along, along), 1e-20));
  return normalize(normal - across * slopes.x - along * slopes.y);
}
#endif

#ifdef SKINNED
// How much of a pixel lines cover that come back every so many metres, across and up.
vec2 Lines(vec2 at, vec2 every, vec2 wide, vec2 pixel) {
  vec2 off = abs(fract(at / every) - 0.5) * every;
  vec2 covered = clamp((wide + pixel) * 0.5 - off, vec2(0.0), min(pixel, wide)) / pixel;
  return mix(covered, wide / every, smoothstep(0.25, 0.5, pixel / every));
}

// 1 at 0, and hardly anything from 1.5 on either side. Cheaper than an exponential, which each pixel would pay for.
float Bump(float far) {
  float height = max(1.0 - 0.4 * far * far, 0.0);
  return height * height;
}

// How far round the trunk or a limb it lies, in turns from the front. The corners of a face know it too, but between them a
// stripe would break wherever a belly widens.
float Turn() {
  vec2 outwards = vec2(inRest.x, inRest.z + 0.012);
  if (foldUv.y > 0.342) outwards = foldUv.y < 0.678 ? vec2(abs(inRest.x) - 0.1, inRest.z) : vec2(-inRest.z - 0.015, -OnArm().y);
  return atan(outwards.x, outwards.y) / 6.2832;
}

const int kPinstripes = 1, kChecks = 2, kTweed = 3, kRibs = 4, kDenim = 5, kUniform = 6, kWool = 7, kCanvas = 8, kDotted = 9, kFleece = 10, kHoops = 11;

// They lie on the cloth as it was cut. Without a graphics card each pixel pays for all branches, so all patterns share their
// lines and waves.
vec3 Woven(vec3 color, vec2 slopes) {
#ifdef ONLY_DENIM
  const int kind = kDenim;
#else
  int kind = kIsHeld ? kCanvas : int(weave + 0.5);
#endif
  // Metres round the limb, and the picture's height in metres: of trunk, leg, sleeve and skirt.
  vec2 size = foldUv.y < 0.342 ? vec2(0.98, 2.30) : foldUv.y < 0.678 ? vec2(0.44, 2.98) : foldUv.y < 0.88 ? vec2(0.34, 3.58) : vec2(1.05, 15.7);
  vec2 place = vec2(fract(foldUv.x) * size.x / 0.9, foldUv.y * size.y) + slopes * kHidden;
  vec2 pixels = abs(dFdx(place)) + abs(dFdy(place)) + 0.0002;
  if (foldUv.y < 0.88) place.x = Turn() * size.x + slopes.x * kHidden;
  float brightness = dot(color, kLuminance);

  bool isShirt = brightness > 0.35;  // with pinstripes
  vec2 within = sin(place.yx * (kind == kTweed ? vec2(170.0) : kind == kFleece ? vec2(190.0, 240.0) : kind == kCanvas ? vec2(83.0, 117.0) : vec2(31.0)));
  float waves = sin(place.x * (kind == kTweed ? 410.0 : kind == kFleece ? 430.0 : 700.0) + (kind == kDenim ? 5.0 : 3.0) * within.x);
  float zigzag = sin(kind == kTweed ? 6.2832 * (place.y / 0.010 + abs(fract(place.x / 0.028) - 0.5) * 2.8) : place.y * 900.0 + 2.5 * within.y);

  vec2 at = place;
  vec2 pixel = pixels;
  float every = 0.0109;
  vec2 wide = vec2(kind == kRibs || kind == kHoops ? 0.0040 : 0.0028);
  if (kind == kPinstripes && !isShirt) {
    every = 0.0218;
    wide = vec2(0.0026);
  } else if (kind == kChecks) {
    every = 0.0545;
    wide = vec2(0.021);
  } else if (kind == kWool || kind == kCanvas) {
    at = kind == kWool ? vec2(place.x + place.y, place.x * 0.2) : place + 0.0010 * within;
    pixel = 1.6 * (kind == kWool ? vec2(pixels.x + pixels.y, pixels.x * 0.2) : pixels);  // soon blurred: they would flicker
    every = kind == kWool ? 0.0066 : 0.0052;
    wide = vec2(0.0022, 0.0018);
  } else if (kind == kHoops) {  // ribs across, and up a stripe every so many of them
    const float kRibsInHoop = 7.0;
    at.y /= kRibsInHoop;
    pixel.y /= kRibsInHoop;
    wide.y = 0.0050;
  } else if (kind == kUniform) {
    bool hasBraid = _SidePattern > 0.5 && _SidePattern < 1.5;
    every = _SidePattern < 0.5 ? 0.070 : hasBraid ? size.x : _SidePattern < 2.5 ? 0.098 : 0.056;
    wide = vec2(_SidePattern < 0.5 ? 0.0032 : hasBraid ? 0.020 : _SidePattern < 2.5 ? 0.049 : 0.011);
    if (hasBraid) at.x += 0.5 * every;
  }
  vec2 lines = Lines(at, vec2(every), wide, pixel);

  if (kind == kPinstripes) return isShirt ? color * (1.03 - vec3(0.42, 0.34, 0.22) * lines.x) : color + (0.05 + 0.4 * brightness) * lines.x;
  if (kind == kChecks) {
    vec2 fine = Lines(place + 0.027, vec2(0.0545), vec2(0.003), pixels);
    return color * (1.08 - 0.22 * (lines.x + lines.y)) + (0.02 + 0.3 * brightness) * max(fine.x, fine.y);
  }
  if (kind == kTweed) return color * (1.0 + (0.20 * zigzag + 0.10 * waves) * clamp(1.3 - max(pixels.x, pixels.y) * 160.0, 0.0, 1.0));
  if (kind == kRibs) return color * (1.08 - 0.34 * lines.x);
  if (kind == kHoops) return mix(color, kWhiteWool, lines.y) * (1.08 - 0.34 * lines.x);
  if (kind == kFleece) {  // spun from threads of several tones
    float threads = 0.13 * waves * zigzag + 0.05 * sin(place.x * 1900.0 + 4.0 * sin(place.y * 310.0));
    return mix(color, vec3(brightness), 0.10) * (1.0 + threads * clamp(1.4 - max(pixels.x, pixels.y) * 200.0, 0.0, 1.0));
  }
  if (kind == kDotted) {  // in rows that are shifted by half a step
    vec2 fromDot = fract(vec2(place.x + place.y, place.x - place.y) * 14.0) - 0.5;
    return mix(color, kDots, clamp((0.042 - dot(fromDot, fromDot)) * 0.17 / pixels.y + 0.5, 0.0, 1.0));
  }
  if (kind == kWool || kind == kCanvas) {
    float depth = (kind == kWool ? 0.15 : 0.07) * (1.0 - 0.5 * clamp(brightness * 2.0, 0.0, 1.0));
    return color * (1.0 - depth * (lines.x + lines.y - 0.3));
  }
  if (kind == kUniform) {
    // Not everybody on a side wears the same: cloth with a grid of white threads, plain cloth with a white braid down the
    // sleeves, a woodcutter's checks, or a sailor's stripes. What is bright enough stays white.
    float isSleeve = foldUv.y > 0.678 && foldUv.y < 0.88 ? 1.0 : 0.0;
    float issued = _SidePattern < 0.5   ? 0.95 + 2.4 * max(lines.x, lines.y)
                   : _SidePattern < 1.5 ? 1.0 + 2.4 * isSleeve * lines.x
                   : _SidePattern < 2.5 ? 1.55 - 0.60 * (lines.x + lines.y)
                                        : 0.95 + 2.4 * lines.y;
    return brightness < 0.3 ? color * issued : color;
  }
  // Washed out where it is worn, and dark along the seams.
  float thigh = Bump((inRest.y - 0.68) / 0.13) + 0.4 * Bump((inRest.y - 0.47) / 0.10);
  float front = smoothstep(0.02, 0.08, abs(inRest.z)) * smoothstep(0.075, 0.02, abs(abs(inRest.x) - 0.10));
  float streaks = waves * clamp(1.0 - pixels.x * 300.0, 0.0, 1.0);
  color = color * (0.82 + 0.75 * thigh * front + 0.07 * streaks) + 0.035 * thigh * front;
  // Two rows of yellow thread beside each seam.
  float fromSeam = abs(abs(fract(foldUv.x) - 0.5) - 0.225) * size.x / 0.9;
  float thread = clamp((0.0011 - abs(abs(fromSeam - 0.0055) - 0.0022)) / pixels.x + 0.5, 0.0, 1.0) * min(0.0022 / pixels.x, 1.0);
  return mix(color, vec3(0.42, 0.24, 0.07), thread);
}

// How the creases slope that are ironed into the trousers of suits, in front and behind.
float Ironed() {
  if (foldUv.y < 0.43 || foldUv.y > 0.677 || weave < 0.5 || (weave > 3.5 && abs(weave - 7.0) > 0.5)) return 0.0;
  float halfTurns = (fract(foldUv.x) - 0.05) / 0.45;
  float metres = 0.22 * (halfTurns - floor(halfTurns + 0.5));
  return 0.16 * clamp(metres * 600.0, -1.0, 1.0) * Bump(metres * 50.0) * smoothstep(0.43, 0.46, foldUv.y);
}

// A skirt that lies falls into long folds, which wander and run into one another.
vec3 Crumpled(vec3 folds) {
  float turn = 120.0 * fract(foldUv.x) + 1.8 * sin(inRest.y * 9.0 + 14.0 * fract(foldUv.x)) + 7.0 * inRest.y;
  float second = 0.6 * turn - 16.0 * inRest.y;
  float deep = slack * (0.6 + 0.4 * sin(inRest.y * 13.0 + 0.3 * turn));
  folds.r += deep * (0.13 * cos(turn) + 0.10 * cos(second));
  folds.b *= 1.0 - deep * 0.45 * smoothstep(0.3, -1.3, sin(turn) + 0.6 * sin(second));
  return folds;
}

// Painted on a plain ball, so that it stays round in any scope and can turn. The vertices bring the colour of its iris.
// Cheap, since a renderer without a graphics card works it out for all that people wear.
vec3 EyeColor(vec3 iris) {
  vec2 place = vec2(fract(foldUv.x), foldUv.y) - 0.5;  // in widths of 4 cm
  vec2 fromPupil = place - features[1].zw * vec2(0.105, 0.055);
  float far = length(fromPupil);
  float sharpness = 1.0 / (0.015 + abs(dFdx(foldUv.y)) + abs(dFdy(foldUv.y)));
  vec3 within = clamp((vec3(0.170, 0.130, 0.075) - far) * sharpness + 0.5, 0.0, 1.0);  // iris, its light part, pupil
  float underLid = clamp(1.0 - 5.0 * (place.y + 0.01), 0.3, 1.0);  // its shade lies on the ball
  vec3 white = vec3(0.56, 0.51, 0.46);
  vec3 color = mix(white, iris * ((1.3 - 4.0 * fromPupil.y) * (0.4 + 0.6 * within.y)), within.x) * ((1.0 - within.z) * underLid);
  vec2 fromGlint = place - vec2(-0.055, 0.065);
  return color + max(1.0 - dot(fromGlint, fromGlint) * 450.0, 0.0) * min(sharpness * 0.03, 1.5);
}
#endif

Surface ThisPerson() {
#ifdef SKINNED
  Surface surface = UnlitSurface();
  vec3 stepRight = dFdx(worldPosition);
  vec3 stepUp = dFdy(worldPosition);
  // A raised arm stretches what lay folded below it, and the normals of that fold look away from whoever sees it.
  vec3 facet = normalize(cross(stepRight, stepUp));
  facet *= sign(dot(facet, surface.toEye));
  float astray = 1.0 - smoothstep(-0.3, 0.0, dot(surface.normal, surface.toEye));
  surface.normal = normalize(mix(surface.normal, facet, astray));

  // At the rim of a small triangle between light and dark the colour runs on to below black, which would glow red.
  surface.color.rgb = max(surface.color.rgb, vec3(0.0));
  // Black cloth is a dark grey with folds, or it would be a hole in the picture.
  float brightness = dot(surface.color.rgb, kLuminance);
  float black = foldUv.x < 1.0 ? 1.0 - smoothstep(0.01, 0.06, brightness) : 0.0;
  // Light cloth shows the faintest of its folds.
  float pale = foldUv.x < 1.0 ? smoothstep(0.12, 0.45, brightness) : 0.0;
  surface.color.rgb *= 1.0 + 1.2 * black;

  bool isEye = !kIsHeld && int(foldUv.x) == kEye;
  // A strip is finer across than down, so that its folds would be blurred too soon.
  vec4 folds = texture(_Folds, vec2(fract(foldUv.x), foldUv.y / kHeightOfFolds), foldUv.x < 1.0 ? -1.0 : 0.0);
  folds.rgb /= max(folds.a, 0.1);
  // Where a joint bends, its cloth is pushed together on one side, and on the other stretched: there no fold hides a stripe.
  float pressed = smoothstep(0.02, 0.30, bent);
  if (weave > 0.5) surface.color.rgb = Woven(surface.color.rgb, (folds.rg - 0.5) * (1.0 - 0.8 * pressed));
  if (creased > 0.03 && int(foldUv.x) == 1) {
    // Their picture lies below the young face's, which they hardly mark, and beside the old one's.
    vec2 place = vec2(fract(foldUv.x), foldUv.y);
    bool isYoung = place.y < 1.5;
    float depth = isYoung ? 0.55 * creased : creased;
    place += isYoung ? vec2(0.0, 0.5) : vec2(-0.5, 0.0);
    vec3 creases = texture(_Folds, place / vec2(1.0, kHeightOfFolds)).rgb;
    folds.rgb = vec3(folds.rg + (creases.rg - 0.5) * depth, folds.b * mix(1.0, creases.b, depth));
  }
  if (isEye) {
    folds = vec4(0.5, 0.5, 1.0, 1.0);
    surface.color.rgb = EyeColor(surface.color.rgb);
  }

  folds.r -= Ironed();
#ifdef PALLID
  surface.color.rgb = Pallid(surface.color.rgb);
  folds.rgb = mix(folds.rgb, vec3(0.5, 0.5, 1.0), _Pallor);  // from afar they would be speckles
#endif

  LightUp(surface);

  // Where little light comes out of it, skin is red: in its folds, and where it turns away from the sun.
  if (int(foldUv.x) == 1) {
    float turned = Bump((dot(surface.normal, toSun) - 0.12) * 3.2);
    float root = sqrt(sqrt(folds.b));  // the powers -0.25, 0.15 and 0.25
    surface.color.rgb *= vec3(1.0 / root, mix(sqrt(root), root, 0.2), root) * (1.0 - kFlush * turned);
  }
  folds.b = max(1.0 - (1.0 - folds.b) * (1.0 + 0.5 * pressed), 0.3);
  // The pleats of a skirt would make a curtain of a coat.
  if (hung > 0.6 && hung < 0.9) folds.rgb = mix(vec3(0.5, 0.5, 1.0), folds.rgb, 0.1);
  if (slack > 0.02) folds.rgb = Crumpled(folds.rgb);
  // On pale cloth the sun would make bark of its folds where it grazes them.
  float grazed = pale * smoothstep(0.65, 0.05, dot(surface.normal, toSun));
  folds.b = mix(folds.b, 1.0, 0.5 * grazed);
  vec3 folded = Folded(surface.normal, stepRight, stepUp,
                       (folds.rg - 0.5) * (2.0 * kSteepest * (1.0 + 0.3 * pressed) * (1.0 - 0.6 * grazed)));
  if (folds.a < 0.5) discard;  // between the strands at the edge of hair

  // Where the sun doesn't reach, a softer light from its side of the picture models people and their folds.
  vec3 sunSide = toSun - surface.toEye * dot(toSun, surface.toEye);
  vec3 toSoftLight = normalize(sunSide + surface.toEye * 0.7 + vec3(0.0, 0.5, 0.0));
  float inSun = smoothstep(0.0, 0.4, max(dot(surface.normal, toSun), 0.0) * surface.sunShare);
  surface.light *= mix(0.6 + 0.75 * max(dot(surface.normal, toSoftLight), 0.0), 1.0, inSun);
  // By his face one knows a man, also below a brim: there the ground sends light back.
  if (int(foldUv.x) == 1) {
    float atFace = clamp((inRest.y - 1.40) * 6.0, 0.0, 1.0);
    surface.light += (ambientAbove + 0.25 * sunColor) * (kFaceFill * (1.0 - inSun) * atFace);
  }
  // Folds show best in light from the side, so they get it wherever one stands.
  float slope = dot(folded - surface.normal, normalize(sunSide + surface.toEye * 0.15 + vec3(0.0, 0.45, 0.0)));
  float lean = slope * (int(foldUv.x) == 1 ? 1.1 : 2.9) * (1.0 + black - 0.45 * pale);
  // Cloth is matt, and its folds are soft: bright crests are satin's.
  if (foldUv.x < 1.0) lean *= (lean > 0.0 ? mix(kCrest, 1.0, black) : 1.0) / (1.0 + abs(lean));
  relief = folds.b * clamp(1.0 + lean, 0.4, 1.6 + 0.8 * black);
  float valley = max(1.0 - relief, 0.0);
  relief += valley - valley / (1.0 + 0.7 * valley);  // many that lie close together would be a black smear
  surface.normal = folded;

  // What the lips bare: a tongue, the red dark behind it, which must be no black hole, and teeth that show the more the wider
  // the mouth is drawn, and not at all when it hangs open.
  if (!kIsHeld && features[0].x > 0.03 && int(foldUv.x) == 1 && foldUv.y > kGape.x - 0.001 && foldUv.y < kGape.y + 0.0005) {
    float up = (foldUv.y - kGape.x) / (kGape.y - kGape.x);
    float aside = abs(fract(foldUv.x) * 2.0 - 1.0);
    float bared = max(0.14 + 0.35 * features[0].y, 0.0) / (0.3 + features[0].x);  // a mouth that opens further bares no more of them
    vec3 within = mix(vec3(0.24, 0.050, 0.048), vec3(0.070, 0.010, 0.010), smoothstep(0.15, 0.45, up + 0.3 * aside));
    float teeth = smoothstep(1.0 - bared, 1.04 - bared, up) * smoothstep(0.95, 0.75, aside);
    surface.color.rgb = mix(within, vec3(0.60, 0.55, 0.48), teeth);
  }

#ifdef DYED
  // One who is on a side wears its colour. Light laid over him would only make him pale.
  dye = Dye(surface.color.rgb);
  float tone = 0.04 + 1.35 * pow(dot(surface.color.rgb, kLuminance), 0.7);
  vec3 dyed = ToLinear(_SideColor.rgb) * (IsUniform() ? tone : max(tone, kDarkestDye));
  if (!IsUniform() && IsHand(OnArm())) dyed *= kGlove;
  surface.color.rgb = mix(surface.color.rgb, dyed, dye * _SideColor.a);
  surface.light += (ambientAbove + 0.25 * sunColor) * (dye * kSideFill * (1.0 - inSun));  // it must tell in the shade, too
#endif
#ifdef DRESSED
  surface.color.rgb = Dressed(surface.color.rgb);
#endif
#ifdef STRAPPED
  surface.color.rgb = Strapped(surface.color.rgb);
#endif
#ifdef SOOTY
  if (!isEye) surface.color.rgb = Sooted(surface.color.rgb);
#endif
#ifdef BLOODY
  surface.color.rgb = Bloodied(surface.color.rgb, 1.0 - folds.b);
  surface.grazing *= 1.0 - bloody;  // the sky doesn't brighten its outline
#endif
  return surface;
#else
  return ThisSurface();
#endif
}

const vec3 kPool = vec3(0.05, 0.42, 0.48);
const vec3 kSea = vec3(0.01, 0.16, 0.22);
const vec2 kMurky = vec2(3.0, 5.0);  // how fast a person's own colour fades below the surface, by depth and by its square
const vec3 kDyedByWater = vec3(0.55, 0.80, 0.85);

#ifdef SKINNED
const float kLaps = 0.011;  // metres by which the waterline goes up and down on him
const float kEdgeOfWater = 0.010;
uniform float _Soaked;  // 1 in wet clothes

// Who lies in water: below a line that laps at him one sees him through it, and along that line it gleams.
vec3 InWater(Surface surface, vec3 light) {
  vec2 lapping = worldPosition.xz * vec2(19.0, 23.0) + seconds * vec2(1.9, -2.3);
  float deep = sunk + kLaps * (sin(lapping.x + 0.7 * sin(lapping.y)) + sin(lapping.y * 0.6 + 2.0));
  // There light comes from all sides.
  vec3 around = ambientAbove + sunColor * (0.12 + 0.23 * surface.sunShare) + 0.5 * lampLight;
  vec3 own = surface.color.rgb * kDyedByWater * around * (relief * (1.0 - (foldUv.x < 1.0 ? 0.3 : 0.0) * _Soaked));
  vec3 water = (_SeaLevel > waterLevel ? kSea : kPool) * around;
  float below = max(deep, 0.0);
  vec3 seen = mix(water, own, 0.9 / (1.0 + below * (kMurky.x + kMurky.y * below))) + 0.03 * ambientAbove;
  float peak = max(seen.r, max(seen.g, seen.b)) / kBrightest;
  seen *= inversesqrt(1.0 + peak * peak);  // as above the surface, or skin would be plaster
  float line = max(1.0 - abs(deep) / kEdgeOfWater, 0.0) * smoothstep(0.95, 0.5, abs(surface.normal.y));
  return mix(light, seen, smoothstep(0.0, 0.5 * kEdgeOfWater, deep)) + (ambientAbove + 0.3 * surface.light) * (0.22 * line * line);
}

// The light that a person sends back: `light` of his own colour, never so much that a white shirt loses its folds or a
// yellow dress its hue, and what his material mirrors.
vec3 Worn(Surface surface, vec3 light) {
  // The sky on their outline lifts people off the street.
  light += (surface.color.rgb + 0.08) * (ambientAbove * 0.7 + 0.08) * (surface.grazing * surface.grazing * surface.grazing);
  light = mix(light, vec3(dot(light, kLuminance)), kFaded);
  float peak = max(light.r, max(light.g, light.b)) / kBrightest;
  vec2 gloss = kGlosses[int(foldUv.x)];
  vec3 shine = vec3(1.0);
  if (!kIsHeld && int(foldUv.x) == 2) {
    // Hair gleams in a ring round the head, brighter on the strands that stand out.
    float isHair = smoothstep(1.3, 1.46, inRest.y);
    float ring = max(1.0 - abs(surface.normal.y - kHeightOfGleam) * 3.0, 0.0);
    light += (light * 1.6 + 0.015) * (isHair * ring * ring * relief / (1.0 + 5.0 * light.g));  // white hair is bright enough
    gloss.x *= mix(1.0, kHairGloss, isHair);
    shine = mix(0.25 + 2.5 * surface.color.rgb, shine, isHair);  // silk shines in its own colour
  }
  light *= relief * inversesqrt(1.0 + peak * peak);
  // Wet cloth is darker, pale cloth only a little, or a white suit would be brown beside what of it is under water; and it
  // gleams in small spots. Skin shines with drops on it.
  float darker = mix(0.5, 0.12, smoothstep(0.25, 0.55, dot(surface.color.rgb, kLuminance)));
  light *= 1.0 - (foldUv.x < 1.0 ? darker : 0.15) * _Soaked;
  gloss = mix(gloss, max(gloss, foldUv.x < 1.0 ? vec2(0.16, 110.0) : vec2(0.14, 90.0)), _Soaked);
#ifdef BLOODY
  gloss = mix(gloss, vec2(0.025, 80.0), bloody);
#endif
  if (sunk > -2.0 * kLaps - kEdgeOfWater) light = InWater(surface, light);
  if (sunk > 0.0) return light;
  vec3 halfway = normalize(surface.toEye + toSun);
  vec3 mirrored = sunColor * (pow(max(dot(surface.normal, halfway), 1e-3), gloss.y) * surface.sunShare) +
                  ambientAbove * (0.3 * surface.grazing * surface.grazing * max(surface.normal.y + 0.3, 0.0));
  return light + mirrored * shine * gloss.x;
}
#endif
#endif
