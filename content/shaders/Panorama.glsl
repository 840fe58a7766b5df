// Takes the scenery from the tiles of a `Panorama`, and adds what moves or flashes. A processor would work that out for
// all, so pass 1 is for where the shadows of moving things may fall, and pass 2 for where lights reach, too, that the
// tiles don't show.
#pragma passes 3
#pragma lit
#include "include/View.glsl"
#include "include/Air.glsl"

const float kBrightest = 0.76;

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
#endif

VARYING vec3 direction;
#if PASS > 0
// What a shadow does to colours on the screen, near and far, as `Shaded` takes it.
VARYING vec3 nearShade;
VARYING vec3 nearShadeBend;
VARYING vec3 farShade;
VARYING vec3 farShadeBend;

const float kFarMetres = 150.0;
#endif

#ifdef VERTEX
uniform vec4 corners[4];

#if PASS > 0
// A pavement, on which most shadows fall.
const vec3 kPaint = vec3(0.39, 0.34, 0.27);
const vec3 kLampColor = vec3(1.6, 1.0, 0.42);  // of most

// What is left of a colour on the screen when something steps into the sun. It isn't evenly less: the light of the sky
// and of the lamps stays. A pavement at the same point stands for all that is there.
vec3 Shade(float greenLeft, vec3 point) {
  float sunToShade = 1.0 / (greenLeft * greenLeft) - 1.0;
  float ofLamps = max(sunColor.g * toSun.y / sunToShade - ambientAbove.g, 0.0) * min(lampStrength, 1.0);
  vec3 inShade = ambientAbove + kLampColor * min(ofLamps, 1.0);
  vec3 inSun = inShade + sunColor * (sunToShade * inShade.g / max(sunColor.g, 1e-3));
  return Develop(Bleached(inShade * kPaint, kBrightest), point) / Develop(Bleached(inSun * kPaint, kBrightest), point);
}

// That is too dear for each pixel. A curve through what is left of three surfaces hardly differs: one that the sun doesn't
// reach, one that keeps two thirds, and one that keeps a third.
void FitShade(vec3 point, out vec3 slope, out vec3 bow) {
  vec3 first = (Shade(2.0 / 3.0, point) - 1.0) * 3.0;
  vec3 second = (Shade(1.0 / 3.0, point) - 1.0) * 1.5;
  slope = 2.0 * first - second;
  bow = (second - first) * 3.0;
}
#endif

void main() {
  const int kOrder[6] = int[](0, 1, 2, 0, 2, 3);
  const float kBetweenThePlanes = 100.0;
  direction = corners[kOrder[gl_VertexID]].xyz;
  gl_Position = aroundEyeToClip * vec4(direction * kBetweenThePlanes, 1.0);
#if PASS > 0
  FitShade(eye + normalize(direction), nearShade, nearShadeBend);
  FitShade(eye + normalize(direction) * kFarMetres, farShade, farShadeBend);
#endif
}
#endif

#ifdef FRAGMENT
#undef SOFT_SHADOWS  // four look-ups are too dear where a processor draws
#include "include/Shadow.glsl"
#include "include/Lamps.glsl"

const vec3 kPaleLampColor = vec3(1.25, 1.0, 0.68);  // as the ground shows it, where several meet

// Of the distance: what sets stored water apart from the one that moves.
const float kFromWater = 0.02;

uniform sampler2D colors;  // for their alpha see `kLeastAlpha`
uniform sampler2D kept;    // see `kMostKeptLight`
uniform highp sampler2D depths;
uniform vec3 tileForward;
uniform vec3 tileRight;
uniform vec3 tileUp;
uniform vec2 planes;
uniform vec2 sampled;  // the point in each texel that its depth is right for

out vec4 result;

// What is left of a surface's slope where it ends: nothing.
float Slope(float before, float here, float after) {
  vec2 steps = vec2(here - before, after - here);
  return steps.x * steps.y <= 0.0 ? 0.0 : abs(steps.x) < abs(steps.y) ? steps.x : steps.y;
}

// Between the texels too, or what lies flat on the ground would come and go in stripes.
float DepthAt(vec2 uv) {
  vec2 place = uv * vec2(textureSize(depths, 0));
  ivec2 texel = ivec2(place);
  float here = texelFetch(depths, texel, 0).r;
  vec2 slope = vec2(Slope(texelFetch(depths, texel - ivec2(1, 0), 0).r, here, texelFetch(depths, texel + ivec2(1, 0), 0).r),
                    Slope(texelFetch(depths, texel - ivec2(0, 1), 0).r, here, texelFetch(depths, texel + ivec2(0, 1), 0).r));
  return here + dot(slope, place - vec2(texel) - sampled);
}

// Nearer to the middle of the texel: what is even between two of them would be a blur beside a fresh picture.
vec2 Sharp(vec2 uv) {
  vec2 size = vec2(textureSize(colors, 0));
  vec2 place = uv * size - 0.5;
  vec2 corner = floor(place);
  return (corner + 0.5 + smoothstep(0.0, 1.0, place - corner)) / size;
}

#if PASS > 0
float MovingShare(vec3 point) {
  vec3 inFocus = (worldToFocusShadow * vec4(point, 1.0)).xyz;
  return mix(1.0, MovingLight(inFocus, Pixel(inFocus)), Inside(inFocus) * hasMovingShadow);
}

vec3 Shaded(float greenLeft, float metres) {
  float away = min(metres / kFarMetres, 1.0);
  float lost = 1.0 - greenLeft;
  return 1.0 + lost * (mix(nearShade, farShade, away) + lost * mix(nearShadeBend, farShadeBend, away));
}
#endif

#if PASS == 2
// A colour on the screen with the lights near it, given the light that it was drawn in.
vec3 Lit(vec3 shown, vec2 uv, vec3 point) {
  vec4 beside = texture(kept, uv);
  vec3 facing = normalize(beside.xyz - 0.5);
  vec3 before = mix(ambientBelow, ambientAbove, facing.y * 0.5 + 0.5);
  vec3 strongest = mix(sunColor / max(sunColor.g, 1e-3), kPaleLampColor, min(lampStrength, 1.0));
  before += strongest * max(beside.a * beside.a * kMostKeptLight - before.g, 0.0);

  // Undoes `Tone` and `Eased`, nearly.
  vec3 light = shown * shown * (0.65 + 0.62 * shown);
  float peak = min(max(light.r, max(light.g, light.b)) / kBrightest, 0.97);
  vec3 paint = light * inversesqrt(sqrt(1.0 - peak * peak * peak * peak)) / before;

  // The difference to the same guess without the lights, or a faint one would turn all that is red pink.
  vec3 plain = Bleached(paint * before, kBrightest);
  vec3 brighter = max(Bleached(paint * (before + LightOfLamps(point, facing)), kBrightest), plain);
  return shown + (Tone(brighter) - Tone(plain)) * (1.0 - FogAt(distance(eye, point)));
}
#endif

#if PASS == 1
// Over what pass 0 has drawn.
void main() {
  float along = dot(direction, tileForward);
  vec2 uv = vec2(dot(direction, tileRight), dot(direction, tileUp)) / along * 0.5 + 0.5;
  vec4 color = texture(colors, Sharp(uv));
  float closeness = mix(1.0 / planes.x, 1.0 / planes.y, texture(depths, uv).r) * along;
  vec3 point = eye + direction / closeness;
  float greenLeft = color.a < kLeastAlpha - 0.01 ? 1.0 : (color.a - kLeastAlpha) / (1.0 - kLeastAlpha);
  color.rgb *= mix(Shaded(greenLeft, distance(eye, point)), vec3(1.0), MovingShare(point));
  result = vec4(color.rgb, 1.0);
}
#else
void main() {
  float along = dot(direction, tileForward);
  vec2 uv = vec2(dot(direction, tileRight), dot(direction, tileUp)) / along * 0.5 + 0.5;
  vec4 color = texture(colors, Sharp(uv));

  // The surface lies at `direction / closeness` from the eye. A depth buffer is even in closeness.
  float depth = DepthAt(uv);
  float closeness = mix(1.0 / planes.x, 1.0 / planes.y, depth) * along;
  // Water that moves covers the stored one, but not where that is a part of something's edge.
  bool hasWater = color.a < kLeastAlpha - 0.01;
  if (hasWater) closeness *= color.a < 0.05 ? 1.0 - kFromWater : 1.0 + kFromWater;
  vec4 clip = aroundEyeToClip * vec4(direction, closeness);
  gl_FragDepth = depth < 1.0 ? min(clip.z / clip.w * 0.5 + 0.5, 1.0) : 1.0;

#if PASS == 2
  vec3 point = eye + direction / closeness;
  float share = hasMovingShadow > 0.0 ? MovingShare(point) : 1.0;
  float greenLeft = hasWater ? 1.0 : (color.a - kLeastAlpha) / (1.0 - kLeastAlpha);
  color.rgb *= mix(Shaded(greenLeft, distance(eye, point)), vec3(1.0), share);
  if (depth < 1.0) color.rgb = Lit(color.rgb, uv, point);
#endif
  result = vec4(color.rgb, 1.0);
}
#endif
#endif
