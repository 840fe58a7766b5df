// Trees, bushes, hedges and flowers. Each ball of leaves is built as a hull of few faces, and drawn here as what it stands
// for: round, with tufts that hang over each other, gaps at its rim, and shade inside and below. The tufts keep their size on
// the screen, so a scope finds finer ones. Faces that tell no radii are no hulls: they are covered with the same tufts.
#pragma gaps
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 place;        // from the ball's middle, to the right and up, in metres
flat VARYING vec2 extent;  // half of what is seen of the ball
flat VARYING float tuft;   // the size of one, in metres
flat VARYING float own;    // a number of this ball
flat VARYING float gaps;   // how dark it is between the tufts
flat VARYING float core;   // how far out the ball is closed, in radii
flat VARYING float blooms;
flat VARYING vec3 sunward;  // as one sees it who looks at the middle: to the right, up and towards him
flat VARYING vec3 skyward;

const float kEndless = 1e5;

#ifdef VERTEX
#include "include/Plants.glsl"
#include "include/Wind.glsl"

const float kHull = 1.2584;       // in art/city/kit.py
const float kAsSeen = 0.94;       // of it: its outline lies farther out than its faces
const float kForward = 0.5;       // of its depth
const float kBeyondOthers = 2.0;  // radii: a crown's balls don't lie in each other's shadows
const float kPale = 0.10;         // or gardens would glare in the sun
const float kTuftPixels = 9.0;
const float kFinest = 0.09;  // metres; a bunch of flowers has finer ones
const float kLargest = 2.0;
const float kFewest = 5.0;   // across a ball
const float kCore = 0.42;    // of a ball of such tufts, and of one of fine tufts
const float kClosed = 0.78;
const float kFarOff = 900.0;  // metres: from there on all crowns are lit as the slope below them
const float kFromBehind = 0.5;  // the least that is
const float kWholePixels = 14.0;  // half as wide, a far crown has no tufts
const float kSway = 0.20;     // radii
const float kFlutter = 0.09;  // likewise

// A ball's tuft is as large for all of its corners, and so is that of a face.
float TuftSize(float metres, float largest) {
  float size = clamp(metres * pixelWidth * kTuftPixels, min(kFinest, largest), largest);
  return exp2(floor(log2(size) * 2.0) * 0.5);
}

void CoverFace() {
  place = vec2(0.0);
  extent = vec2(kEndless);
  sunward = vec3(0.0, 0.0, dot(toSun, worldNormal));
  skyward = vec3(0.0, 0.0, worldNormal.y);
  tuft = TuftSize(distance(worldPosition, eye), kLargest);
  core = 1.0;
  own = 0.0;
  gaps = 0.3;
}

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  float green = smoothstep(-0.02, 0.01, paint.g - max(paint.r, paint.b));
  blooms = 1.0 - green;
  // It sticks to leaves on all sides but the lowest.
  float white = snow * smoothstep(-0.6, 0.5, worldNormal.y);
  green *= 1.0 - white;
  LightPlants(green, kPale);
  paint.rgb = mix(paint.rgb, kSnow, white);
  blooms *= 1.0 - white;

  if (uv.x == 0.0) {
    CoverFace();
    return;
  }
  // `uv` holds the ball's radii, level and upright, and the normal points from its middle to this corner.
  vec3 fromMiddle = worldNormal * uv.xyx * kHull;
  vec3 atRest = worldPosition - fromMiddle;
  vec3 middle = atRest + Wind(atRest) * (kSway * uv.x);
  float metres = distance(middle, eye);
  vec3 ahead = (middle - eye) / metres;
  vec3 right = normalize(vec3(ahead.z, 0.0, -ahead.x) + vec3(1e-5, 0.0, 0.0));
  vec3 up = cross(ahead, right);
  extent = vec2(uv.x, length(vec2(uv.y * up.y, uv.x * ahead.y)));
  sunward = vec3(dot(toSun, right), dot(toSun, up), -dot(toSun, ahead));
  if (metres > kFarOff) sunward.z = max(abs(sunward.z), kFromBehind);
  skyward = vec3(right.y, up.y, -ahead.y);
  tuft = TuftSize(distance(atRest, eye), uv.x * (2.0 / kFewest));  // else it would jump as the ball sways
  gaps = 0.6;
  // One looks through between the outermost tufts alone, or fine ones would be loose dots.
  core = mix(kCore, kClosed, clamp(1.3 - tuft * kFewest / (uv.x * 2.0) * 1.3, 0.0, 1.0));
  if (metres > kFarOff && uv.x < metres * pixelWidth * kWholePixels) core = 1.0;
  own = fract(dot(floor(atRest / uv.x), vec3(0.137, 0.317, 0.239)) + uv.x * 7.3);

  // On the screen the hull stays, but it becomes a disc before the middle: of two balls, the nearer one's tufts hang over
  // the other.
  float nearer = metres - kForward * length(vec2(uv.x * up.y, uv.y * ahead.y));
  vec3 toCorner = middle + fromMiddle * kAsSeen - eye;
  toCorner *= max(nearer, 0.1) / max(dot(toCorner, ahead), 0.1);
  worldPosition = eye + toCorner;
  gl_Position = WorldToClip(worldPosition);
  place = vec2(dot(toCorner, right), dot(toCorner, up)) * (metres / max(nearer, 0.1));
  place += Flutter(worldNormal * 2.0 + own * 40.0) * (kFlutter * uv.x);

  vec3 beyond = worldPosition + atRest - middle;
  beyond += toSun * (kBeyondOthers * uv.x - dot(worldPosition - middle, toSun));
  inWholeShadow = (worldToWholeShadow * vec4(beyond, 1.0)).xyz;
  inFocusShadow = (worldToFocusShadow * vec4(beyond, 1.0)).xyz;
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kBrightest = 0.76;
const vec3 kUnderBlossoms = vec3(0.10, 0.23, 0.04);
const float kReddestOnGreen = 1.3;  // or a low sun would turn them yellow
const float kRim = 0.92;            // how far out tufts grow, in radii; each a little farther or less
const float kSoft = 0.38;
const float kRagged = 0.50;
const float kHullEnds = 1.10;       // likewise
const float kHalfTuft = 0.6;
const float kShinesThrough = 0.55;  // of the sun behind thin leaves

const mat2 kAskew = mat2(0.8, 0.6, -0.6, 0.8);  // or they would stand in rows
const float kBehind = 0.83;

struct Tuft {
  vec2 from;  // its middle
  float tone;
  float chance;
  float covers;
};

// The one of this cell.
Tuft TuftAt(vec2 point) {
  point.x += fract(floor(point.y) * 0.618) * 3.0;
  vec2 cell = floor(point);
  vec4 chance = Hashes(cell.x + vec4(0.0, 31.0, 57.0, 83.0), cell.yyyy);
  vec2 from = point - cell - 0.5 - chance.xy * 0.5;
  vec2 tip = normalize(vec2(chance.z * 6.0, 1.0 + chance.w));
  float along = dot(from, tip);
  float across = dot(from, vec2(tip.y, -tip.x));
  return Tuft(from, chance.w + across * 0.5, chance.z, clamp((0.34 - 1.1 * along * along - abs(across)) * 7.0, 0.0, 1.0));
}

vec2 PlaceOnFace() {
  vec3 size = abs(worldNormal);
  if (size.y > 0.7) return worldPosition.xz;
  return vec2(size.x > size.z ? worldPosition.z : worldPosition.x, worldPosition.y);
}

void main() {
  vec2 disc = place / extent;
  // Where a crown is a few pixels wide, single tufts would be specks around it, and in it.
  float isWhole = step(1.0, core);
  if (isWhole * dot(disc, disc) > 1.0) discard;
  vec2 cells = (extent.x < kEndless ? place : PlaceOnFace()) / tuft + own * 97.0;
  float lobes = Smooth(disc * 2.6 + own * 31.0);
  float rim = kRim + lobes * kRagged;

  // Each tuft belongs to the ball as a whole or not at all, so the rim consists of them.
  Tuft before = TuftAt(kAskew * cells);
  Tuft behind = TuftAt(cells * kBehind + 0.4);
  vec2 middleBefore = disc - before.from * kAskew * (tuft / extent);
  vec2 middleBehind = disc - behind.from * (tuft / kBehind / extent);
  float hullEnds = kHullEnds - kHalfTuft * tuft / extent.x;  // which would cut a tuft off in a straight line
  float rimBefore = min(rim + before.chance * kSoft, hullEnds);
  float rimBehind = min(rim + behind.chance * kSoft, hullEnds);
  before.covers *= step(dot(middleBefore, middleBefore), rimBefore * rimBefore);
  behind.covers *= step(dot(middleBehind, middleBehind), rimBehind * rimBehind);
  if (max(before.covers, behind.covers) < 0.5 && length(disc) > core + (lobes + before.chance * (1.0 - core)) * kRagged) discard;

  vec2 at = mix(mix(disc, middleBehind, behind.covers), middleBefore, before.covers);
  float tone = mix(mix(-gaps * (1.0 - 0.7 * dot(disc, disc)), behind.tone * 0.5 - 0.2, behind.covers), before.tone * 0.45 + 0.08, before.covers) + lobes * 0.5;
  if (extent.x < kEndless) tone *= 1.0 - 0.7 * isWhole;
  float upright = min(extent.x / extent.y, 1.0);  // a cypress's sides hardly face up or down
  vec3 normal = vec3(at.x, at.y * upright, sqrt(max(1.0 - dot(at, at), 0.02))) + skyward * 0.25;
  normal *= inversesqrt(dot(normal, normal));
  float height = dot(normal, skyward);

  Surface surface;
  surface.color = paint;
  surface.sunShare = SunShare(inWholeShadow, inFocusShadow);
  vec3 inShade = mix(ambientBelow, ambientAbove, height * 0.5 + 0.5) + lampLight;
  float through = kShinesThrough * dot(at, at) * max(-sunward.z, 0.0);
  surface.light = inShade + sunColor * ((max(dot(normal, sunward), 0.0) + through) * surface.sunShare);
  surface.shade = sqrt(inShade.g / max(surface.light.g, 1e-3));
  surface.light.r = min(surface.light.r, surface.light.g * kReddestOnGreen + blooms * 4.0);
  KeepLight(normalize(eye - worldPosition), surface.light);  // some leaves face any lamp

  float blossom = blooms * before.covers * step(-0.28, before.chance);
  vec3 color = mix(surface.color.rgb, mix(kUnderBlossoms, surface.color.rgb * 1.25, blossom), blooms);
  vec3 shown = color * surface.light * (0.86 + 0.24 * height);
  shown *= Eased(shown, kBrightest) * (1.0 + tone * (1.0 - 0.6 * blossom));
  shown *= kBrightest / max(max(shown.r, kBrightest), max(shown.g, shown.b));
  result = vec4(Develop(shown, worldPosition), Alpha(surface));
}
#endif
