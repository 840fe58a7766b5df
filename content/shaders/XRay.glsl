// What lies inside a body that `Dissolve` has opened: seen only within the hole, and by a light of its own. A shot
// pierces it along the line through "_ShotPoint" that is square to "_ShotRight" and "_ShotUp", and cracks spread from
// there as "_Cracked" goes from 0 to 1. It is made for a slim body: "_Fit" tells how many times wider a stout one is, how
// much deeper in front, and behind, and at last how much of that goes for bones. "_Right" and "_Ahead" are the trunk's axes at "_StartPoint". Since he may bend and
// turn, "_FarRight" and "_FarAhead" are those at "_FarPoint", in another part of it.
#pragma property _Threshold 0
#pragma property _StartPoint 0 0 0 0
#pragma property _ShotPoint 0 0 0 0
#pragma property _ShotRight 1 0 0 0
#pragma property _ShotUp 0 1 0 0
#pragma property _Cracked 0
#pragma property _Crown 0 0 0 0
#pragma property _Fit 1 1 1 1
#pragma property _Right 1 0 0 0
#pragma property _Ahead 0 0 1 0
#pragma property _FarPoint 0 1 0 0
#pragma property _FarRight 1 0 0 0
#pragma property _FarAhead 0 0 1 0
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

const float kPaleAsBone = 0.38;

VARYING vec3 onThing;  // in metres from its origin, along its own axes

#ifdef VERTEX
uniform vec4 _StartPoint;
uniform vec4 _Fit;
uniform vec4 _Right;
uniform vec4 _Ahead;
uniform vec4 _FarPoint;
uniform vec4 _FarRight;
uniform vec4 _FarAhead;

const float kWidest = 0.25;  // beyond it there are arms

void main() {
  // Its light is its own, so it needs no lamps or shadows.
  mat3x4 placement = Placement();
  vec3 offset = vec4(position, 1.0) * placement - _StartPoint.xyz;
  vec3 spine = _FarPoint.xyz - _StartPoint.xyz;
  float along = clamp(dot(offset, spine) / dot(spine, spine), 0.0, 1.0);
  vec3 right = mix(_Right.xyz, _FarRight.xyz, along);
  vec3 front = mix(_Ahead.xyz, _FarAhead.xyz, along);
  float aside = dot(offset - spine * along, right);
  float ahead = dot(offset - spine * along, front);
  vec3 filling = right * aside * (_Fit.x - 1.0) + front * ahead * ((ahead > 0.0 ? _Fit.y : _Fit.z) - 1.0);
  if (min(color.r, color.b) > kPaleAsBone) filling *= _Fit.w;
  worldPosition = _StartPoint.xyz + offset;
  worldPosition += filling * smoothstep(kWidest, 0.7 * kWidest, abs(aside));
  worldNormal = normalize(vec4(LocalNormal(), 0.0) * placement);
  paint = LinearColor();
  onThing = position;
  // The hole spares his arms, and their bones would lie beside them.
  gl_Position = abs(position.x) > kWidest ? vec4(0.0, 0.0, 2.0, 1.0) : WorldToClip(worldPosition);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform float _Threshold;
uniform vec4 _StartPoint;
uniform vec4 _ShotPoint;
uniform vec4 _ShotRight;
uniform vec4 _ShotUp;
uniform float _Cracked;
uniform vec4 _Crown;

const float kSkullUnderHair = 0.08;  // metres: hair opens sooner than skin, and one would look through an empty head
const vec3 kRim = vec3(0.10, 0.34, 0.50);
const vec3 kInShade = vec3(0.05, 0.09, 0.17);
const vec3 kLit = vec3(0.92, 0.84, 0.74);
const vec3 kDepths = vec3(0.030, 0.004, 0.006);
const float kDeepest = 0.16;  // metres behind the middle of the hole, where hardly any light comes
const vec3 kMarrow = vec3(0.22, 0.012, 0.01);
const vec3 kBlood = vec3(0.20, 0.004, 0.006);
const float kBleeding = 0.055;  // metres from the hole, at last
const float kDepthOfBody = 0.16;  // as `Dissolve` has it
const float kOpenFlesh = 0.76;  // of the hole in the clothes
const float kCutEdge = 0.05;
const float kBreast = 1.27;
const float kHoleRadius = 0.015;
const float kCracks = 9.0;
const float kLongestCrack = 0.1;

// The muscles have an outer and an inner side, which their alpha tells; bones and organs are opaque.
bool IsFlesh() { return paint.a < 0.75; }
bool IsWall() { return paint.a < 0.4; }

// Fibres run down the trunk, and across the breast. Where the flesh is cut, fat gleams.
vec3 Fibrous(vec3 color, float cut) {
  vec2 along = onThing.y > kBreast && onThing.z > 0.0 ? onThing.yx : onThing.xy;
  float fibre = Noise(vec2((along.x + 0.7 * onThing.z) * 420.0, along.y * 24.0));
  color *= 0.62 + 0.7 * fibre;
  color = mix(vec3(0.80, 0.50, 0.26), color, smoothstep(0.25, 0.45, abs(cut - 0.75)));
  return color * smoothstep(-0.2, 0.5, cut);
}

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
  color = mix(color, kBlood, 0.75 * smoothstep(1.0, 0.3, radius / (kBleeding * _Cracked + 0.001) + jag));
  if (IsFlesh()) return color;
  if (edge < 0.95 && min(color.r, color.b) > kPaleAsBone) discard;  // there a rib ends in splinters
  color = mix(color, kMarrow, 0.85 * (1.0 - smoothstep(1.0, 1.9, edge)));
  return color * (1.0 - 0.97 * crack) * smoothstep(0.9, 1.05, edge);
}

void main() {
  vec3 offset = worldPosition - _StartPoint.xyz;
  vec3 toEye = normalize(eye - worldPosition);
  float cut = 1.0;
  if (IsFlesh()) {
    float near = dot(offset, toEye);
    // Beyond the hole it may bulge out of his clothes.
    if (length(offset - toEye * max(near - kDepthOfBody, 0.0)) > 1.04 * _Threshold) discard;
    cut = (length(offset - toEye * near) / _Threshold - kOpenFlesh + 0.05 * (Noise(onThing.xy * 60.0) - 0.5)) / kCutEdge;
    if (!IsWall() && cut < 0.0) discard;
  } else if (length(offset) > 1.04 * _Threshold + kSkullUnderHair * _Crown.w) {
    discard;
  }
  vec3 normal = normalize(worldNormal);
  KeepLight(normal, vec3(0.0));
  vec3 color = paint.rgb;
  if (IsFlesh()) color = Fibrous(color, IsWall() ? 9.0 : cut);
  if (_Cracked > 0.0) color = Pierced(color);
  // A soft lamp over the eye's left shoulder, whichever way he turns as he falls.
  vec3 toLeft = normalize(vec3(-toEye.z, 0.0, toEye.x));
  vec3 toLamp = normalize(toEye + 0.55 * toLeft + vec3(0.0, 0.75, 0.0));
  float lit = 0.5 + 0.5 * dot(normal, toLamp);
  float shine = pow(max(dot(normal, normalize(toLamp + toEye)), 0.0), 40.0);
  float behind = dot(_StartPoint.xyz - worldPosition, toEye);
  float depth = smoothstep(-0.10, kDeepest, behind);
  color = color * mix(kInShade, kLit, smoothstep(0.3, 1.0, lit)) + 0.10 * shine;
  color = mix(color, kDepths, (IsFlesh() ? 0.5 : 0.7) * depth);
  float grazing = 1.0 - clamp(dot(normal, toEye), 0.0, 1.0);
  result = vec4(pow(color, vec3(1.0 / 2.2)) + kRim * pow(grazing, 3.0) * (1.0 - 0.6 * depth), 1.0);
}
#endif
