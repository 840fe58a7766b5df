// What lies inside a body that `Dissolve` has opened: seen only within the hole, and by a light of its own. A shot
// pierces it along the line through "_ShotPoint" that is square to "_ShotRight" and "_ShotUp", and cracks spread from
// there as "_Cracked" goes from 0 to 1.
#pragma property _Threshold 0
#pragma property _StartPoint 0 0 0 0
#pragma property _ShotPoint 0 0 0 0
#pragma property _ShotRight 1 0 0 0
#pragma property _ShotUp 0 1 0 0
#pragma property _Cracked 0
#include "include/Surface.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform float _Threshold;
uniform vec4 _StartPoint;
uniform vec4 _ShotPoint;
uniform vec4 _ShotRight;
uniform vec4 _ShotUp;
uniform float _Cracked;

const float kUnderTheRim = 1.12;
const float kSkullUnderHair = 0.06;  // metres: hair opens sooner than skin, and one would look through an empty head
const vec3 kRim = vec3(0.10, 0.34, 0.50);
const vec3 kInShade = vec3(0.05, 0.09, 0.17);
const vec3 kLit = vec3(0.92, 0.84, 0.74);
const vec3 kDepths = vec3(0.004, 0.012, 0.028);
const float kDeepest = 0.16;  // metres behind the middle of the hole, where hardly any light comes
const vec3 kMarrow = vec3(0.22, 0.012, 0.01);
const float kHoleRadius = 0.015;
const float kPaleAsBone = 0.38;
const float kCracks = 9.0;
const float kLongestCrack = 0.1;

vec3 Pierced(vec3 color) {
  vec3 offset = worldPosition - _ShotPoint.xyz;
  vec2 across = vec2(dot(offset, _ShotRight.xyz), dot(offset, _ShotUp.xyz));
  float radius = length(across);
  float jag = Noise(across * 110.0) - 0.5;

  float turns = (atan(across.y, across.x) / 6.2832 + 0.5) * kCracks + jag * 0.007 / max(radius, kHoleRadius);
  float reach = kLongestCrack * _Cracked * (0.45 + 0.55 * fract(floor(turns) * 0.618));
  float beside = abs(fract(turns) - 0.5) * 6.2832 / kCracks * radius;
  float crack = smoothstep(0.0, 0.0007, 0.0024 * (1.0 - radius / reach) - beside);

  float edge = radius / kHoleRadius + jag * 0.6;
  if (edge < 0.95 && min(color.r, color.b) > kPaleAsBone) discard;  // there a rib ends in splinters
  color = mix(color, kMarrow, 0.85 * (1.0 - smoothstep(1.0, 1.9, edge)));
  return color * (1.0 - 0.97 * crack) * smoothstep(0.9, 1.05, edge);
}

void main() {
  if (distance(worldPosition, _StartPoint.xyz) > _Threshold * kUnderTheRim + kSkullUnderHair) discard;
  Surface surface = ThisSurface();
  vec3 color = _Cracked > 0.0 ? Pierced(surface.color.rgb) : surface.color.rgb;
  // A soft lamp over the eye's left shoulder, whichever way he turns as he falls.
  vec3 toLeft = normalize(vec3(-surface.toEye.z, 0.0, surface.toEye.x));
  vec3 toLamp = normalize(surface.toEye + 0.55 * toLeft + vec3(0.0, 0.75, 0.0));
  float lit = 0.5 + 0.5 * dot(surface.normal, toLamp);
  float shine = pow(max(dot(surface.normal, normalize(toLamp + surface.toEye)), 0.0), 40.0);
  float behind = dot(_StartPoint.xyz - worldPosition, surface.toEye);
  float depth = smoothstep(-0.10, kDeepest, behind);
  color = color * mix(kInShade, kLit, smoothstep(0.3, 1.0, lit)) + 0.10 * shine;
  color = mix(color, kDepths, 0.82 * depth);
  result = vec4(pow(color, vec3(1.0 / 2.2)) + kRim * pow(surface.grazing, 3.0) * (1.0 - 0.6 * depth), 1.0);
}
#endif
