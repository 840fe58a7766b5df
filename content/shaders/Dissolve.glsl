// Burns a hole around "_StartPoint" whose radius is "_Threshold" times "_MaxDistance". Through it one sees what `XRay`
// draws, and round that the flesh under his clothes, tinted by "_BackColor". Where a head is opened, "_Crown" points to its
// top and has a w of 1: hair and hat burn too.
#pragma twoSided
#pragma property _Threshold 0
#pragma property _EdgeLength 0.05
#pragma texture _RampTex
#pragma property _BackColor 0 0 0 1
#pragma property _StartPoint 0 0 0 0
#pragma property _Crown 0 0 0 0
#pragma property _MaxDistance 1
#pragma property _DistanceEffect 1
#include "include/Person.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform float _Threshold;
uniform float _EdgeLength;
uniform sampler2D _RampTex;
uniform vec4 _BackColor;
uniform vec4 _StartPoint;
uniform vec4 _Crown;
uniform float _MaxDistance;
uniform float _DistanceEffect;

const float kDepthOfBody = 0.16;
const float kEaseOfHats = 0.55;
const float kFarthestInside = 0.2;  // metres from the hole's edge, through which one sees it
const vec3 kFlesh = vec3(0.42, 0.13, 0.085);
const float kArms = 0.25;  // metres from the middle, in rest
const float kThroat = 1.44;
const float kLining = 0.02;  // metres before the middle, where it would hide what lies inside

void main() {
  vec3 toEye = normalize(eye - worldPosition);
  vec3 offset = worldPosition - _StartPoint.xyz;
  float grain = Noise((offset.xy + offset.z * vec2(0.8, 0.3)) * 30.0);
  // Towards the eye the hole goes through whatever shell he wears, however far it stands out.
  vec3 within = offset - toEye * max(dot(offset, toEye) - kDepthOfBody, 0.0);
  float reach = length(within) / _MaxDistance * (0.97 + 0.06 * grain);
  float height = dot(offset, _Crown.xyz);
  reach *= 1.0 - kEaseOfHats * _Crown.w * smoothstep(-0.1, 0.03, height);
#ifdef SKINNED
  // The hole spares his face and his arms.
  float spared = max(smoothstep(0.0, 0.06, inRest.y - kThroat), 3.0 * smoothstep(-0.03, 0.03, abs(inRest.x) - kArms));
  reach *= 1.0 + (1.0 - _Crown.w) * spared;
#endif
  float left = mix(grain, reach, _DistanceEffect) - _Threshold;
  float along = clamp(left / max(_EdgeLength, 1e-4), 0.0, 1.0);
#ifdef SKINNED
  bool isGear = int(foldUv.x) > 2;
  if (!gl_FrontFacing && (IsThin() || isGear || left * _MaxDistance > kFarthestInside)) discard;
#endif
  if (left < 0.0 && (gl_FrontFacing || dot(offset, toEye) > kLining || _Crown.w > 0.0)) discard;

  if (!gl_FrontFacing) {
    vec3 normal = -normalize(worldNormal);
    float facing = max(dot(normal, toEye), 0.0);
    KeepLight(normal, vec3(0.0));
    result = vec4(pow(kFlesh * (0.12 + 0.6 * facing * facing) * (0.7 + 0.6 * grain), vec3(1.0 / 2.2)) + _BackColor.rgb, 1.0);
    return;
  }

  Surface surface = ThisPerson();
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  light = Worn(surface, light);
#endif
  vec3 ember = mix(vec3(0.80, 1.0, 1.0), vec3(0.04, 0.42, 0.72), sqrt(along));
  vec3 edge = ember * texture(_RampTex, vec2(along, 0.5)).rgb;
  result = vec4(mix(Shown(surface, light), edge, (1.0 - along * along) * min(_Threshold * 40.0, 1.0)), 1.0);
}
#endif
