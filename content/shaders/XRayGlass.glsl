// What `Dissolve` has burnt away of a person and his things: clear glass, which only shows at its outlines. Where a layer
// of it is seen from aside it darkens what is behind by "_BackColor", as on an X-ray's film; a hat's band that faces the
// eye would else lie on the skull like a patch.
#pragma blend premultiplied
#pragma twoSided
#pragma property _Threshold 0
#pragma property _StartPoint 0 0 0 0
#pragma property _BackColor 0 0 0 1
#include "include/Person.glsl"

#ifdef FRAGMENT
#include "include/Opening.glsl"

uniform float _Threshold;
uniform vec4 _StartPoint;
uniform vec4 _BackColor;

const vec3 kOutline = vec3(0.42, 0.80, 1.0);
const float kDensity = 0.3;

#ifdef SKINNED
// What closes a jacket or a coat below, and trousers at the waist: seen from its edge, it would lie across the hips like a
// bright belt.
bool IsInsideHem() {
  const vec2 kPlain = vec2(0.03, 0.006);
  const float kLining = 0.02;
  bool isLining = abs(foldUv.x - kLining) < 0.001 && foldUv.y > 0.343 && foldUv.y < 0.677 && inRest.y > 0.8;
  return isLining || distance(foldUv, kPlain) < 0.002 && inRest.y > 0.2 && inRest.y < 0.92 && abs(inRest.x) < 0.25;
}
#endif

void main() {
  vec3 offset = worldPosition - _StartPoint.xyz;
#ifdef SKINNED
  if (UntilOpen(offset, inRest.x) > _Threshold || IsInsideHem()) discard;
#else
  if (length(offset) > _Threshold) discard;
#endif
  float facing = abs(dot(normalize(worldNormal), normalize(eye - worldPosition)));
  float outline = (1.0 - facing) * (1.0 - facing);
  outline *= outline;
  float density = kDensity * (1.0 - facing);
  vec4 glass = vec4(_BackColor.rgb * density + kOutline * (0.75 * outline + 0.015), density + 0.3 * outline);
#ifdef SKINNED
  if (IsThin()) glass *= 0.3;  // hair lies in many layers
#else
  glass *= 0.5;  // he may sit in a vehicle
#endif
  result = glass;
}
#endif
