// Burns away what is nearer to "_StartPoint" than "_Threshold" times "_MaxDistance", with a glowing border as wide as
// "_EdgeLength". That of things is soft and doesn't glow: a whole car would flash. There `XRay` shows a person's inside,
// and `XRayGlass` what is left of him and of all that he wears or holds. His eyes stay.
#pragma twoSided
#pragma property _Threshold 0
#pragma property _EdgeLength 0.05
#pragma texture _RampTex
#pragma property _BackColor 0 0 0 1
#pragma property _StartPoint 0 0 0 0
#pragma property _MaxDistance 1
#pragma property _DistanceEffect 1

#if defined(VERTEX) && defined(SKINNED)
#define main PlacePerson
#include "include/Person.glsl"
#undef main

uniform float _Threshold;
uniform vec4 _StartPoint;
uniform float _MaxDistance;
uniform float _DistanceEffect;

const float kLargestFace = 0.25;  // metres, of a body

// To burn it away pixel by pixel is dear: a face that is surely gone isn't drawn at all.
void main() {
  PlacePerson();
  bool isGone = distance(worldPosition, _StartPoint.xyz) < _Threshold * _MaxDistance - kLargestFace;
  if (isGone && _DistanceEffect == 1.0 && int(uv.x) != kEye) gl_Position = vec4(0.0, 0.0, 2.0, 1.0);
}
#else
#include "include/Person.glsl"
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"
#include "include/Opening.glsl"

uniform float _Threshold;
uniform float _EdgeLength;
uniform sampler2D _RampTex;
uniform vec4 _BackColor;
uniform vec4 _StartPoint;
uniform float _MaxDistance;
uniform float _DistanceEffect;

void main() {
  vec3 offset = worldPosition - _StartPoint.xyz;
#ifdef SKINNED
  float grain = Noise((offset.xy + offset.z * vec2(0.8, 0.3)) * 30.0);
  float away = UntilOpen(offset, inRest.x);
#else
  float away = length(offset);
  float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));  // from pixel to pixel
#endif
  float reach = away / _MaxDistance + 1.5 * _EdgeLength * (grain - 0.5);
  float left = mix(grain, reach, _DistanceEffect) - _Threshold;
#ifdef SKINNED
  bool isEye = int(foldUv.x) == kEye;
  if (hung > 0.7 && !gl_FrontFacing) discard;  // its lining lies there, and would flicker through
#else
  const bool isEye = false;
#endif
  if (left < 0.0 && !isEye) discard;

  Surface surface = ThisPerson();
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  light = Worn(surface, light);
#endif
  float along = isEye ? 1.0 : clamp(left / max(_EdgeLength, 1e-4), 0.0, 1.0);
  vec3 ember = mix(vec3(0.80, 1.0, 1.0), vec3(0.04, 0.42, 0.72) + _BackColor.rgb, sqrt(along));
#ifdef SKINNED
  float glow = (1.0 - along * along) * min(_Threshold * 10.0, 1.0);
#else
  const float glow = 0.0;
#endif
  result = vec4(mix(Shown(surface, light), ember * texture(_RampTex, vec2(along, 0.5)).rgb, glow), 1.0);
}
#endif
