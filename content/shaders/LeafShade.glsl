// What the sun's shadow maps take in of a palm's leaf, and of a ball of leaves (see Leaves.glsl): of that a ragged disc, with
// gaps that let light through.
#pragma twoSided
#include "include/View.glsl"

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
#endif

VARYING vec2 place;        // from the ball's middle, as the sun sees it, in metres
flat VARYING vec2 extent;  // half of what it sees of the ball

#ifdef VERTEX
#include "include/Placement.glsl"

const float kHull = 1.2584;  // in art/city/kit.py

void main() {
  mat3x4 placement = Placement();
  vec3 fromMiddle = normalize(vec4(LocalNormal(), 0.0) * placement) * uv.xyx * kHull;
  vec3 right = normalize(vec3(aroundEyeToClip[0].x, aroundEyeToClip[1].x, aroundEyeToClip[2].x));
  vec3 up = normalize(vec3(aroundEyeToClip[0].y, aroundEyeToClip[1].y, aroundEyeToClip[2].y));
  place = vec2(dot(fromMiddle, right), dot(fromMiddle, up));
  extent = vec2(uv.x, length(vec2(uv.y * up.y, uv.x * sqrt(1.0 - up.y * up.y))));
  if (uv.x < 0.0) place = vec2(-1.0 - uv.x, uv.y);
  gl_Position = WorldToClip(vec4(position, 1.0) * placement);
}
#endif

#ifdef FRAGMENT
#include "include/Frond.glsl"
#include "include/Noise.glsl"

const float kTuftsPerMetre = 3.2;
const float kTuftsInRadius = 3.6;  // at least, or a small bush would have none, and a hull's straight edges for a shadow
const float kGaps = 0.12;

out vec4 result;

void main() {
  float texel = 2.0 * fwidth(AlongLeaflet(place));  // too fine a comb would leave dots
  if (extent.x < 0.0 && IsBetweenLeaflets(place, texel)) discard;
  if (extent.x > 0.0) {
    float rim = length(place / extent);
    vec2 tufts = place * max(kTuftsPerMetre, kTuftsInRadius / extent.x);
    if (rim > 0.82 + 0.4 * Smooth(tufts) || Smooth(tufts + 41.0) > kGaps + 0.15 * (1.0 - rim)) discard;
  }
  result = vec4(1.0);
}
#endif
