// Burns a hole around "_StartPoint" whose radius is "_Threshold" times "_MaxDistance". Through it one sees what `XRay`
// draws, and round that the flesh under his clothes, tinted by "_BackColor". Where a head is opened, "_Crown" points to its
// top and has a w of 1: hair and hat burn too. A thing that he wears or holds has the hole only where it is before him,
// the wider the nearer it comes to the eye, and an arm that crosses the hole becomes glass.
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
const float kShoulders = 0.17;
const float kBeforeTrunk = 0.10;  // metres from its middle, towards the eye
const float kGlassRim = 0.8;
const float kWidening = 12.0;  // a metre
const float kNearEye = 0.4;    // metres before him
const float kUpperArms = 1.26;
const float kThroat = 1.44;
const vec3 kGlass = vec3(0.30, 0.62, 0.85);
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
  float arms = mix(kArms, kShoulders, smoothstep(1.30, 1.40, inRest.y));
  float spared = max(smoothstep(0.0, 0.06, inRest.y - kThroat), 3.0 * smoothstep(-0.03, 0.03, abs(inRest.x) - arms));
  float glass = step(1.0, spared) * smoothstep(kUpperArms + 0.06, kUpperArms, inRest.y) *
                smoothstep(0.0, 0.15, _Threshold - reach) *
                smoothstep(kBeforeTrunk, kBeforeTrunk + 0.06, dot(offset, toEye));
  reach *= 1.0 + (1.0 - _Crown.w) * spared;
#else
  reach /= 1.0 + kWidening * max(dot(offset, toEye) - kNearEye, 0.0);
#endif
  float left = mix(grain, reach, _DistanceEffect) - _Threshold;
  float along = clamp(left / max(_EdgeLength, 1e-4), 0.0, 1.0);
#ifdef SKINNED
  float rim = 1.0 - dot(normalize(worldNormal), toEye);
  if (glass > 0.0 && (!gl_FrontFacing || rim < kGlassRim * glass)) discard;
  bool isGear = int(foldUv.x) > 2;
  if (!gl_FrontFacing && (IsThin() || isGear || left * _MaxDistance > kFarthestInside)) discard;
  if (left < 0.0 && (gl_FrontFacing || dot(offset, toEye) > kLining || _Crown.w > 0.0)) discard;

  if (!gl_FrontFacing) {
    vec3 normal = -normalize(worldNormal);
    float facing = max(dot(normal, toEye), 0.0);
    KeepLight(normal, vec3(0.0));
    result = vec4(pow(kFlesh * (0.12 + 0.6 * facing * facing) * (0.7 + 0.6 * grain), vec3(1.0 / 2.2)) + _BackColor.rgb, 1.0);
    return;
  }
#else
  if (dot(offset, toEye) < 0.0) along = 1.0;
  else if (left < 0.0) discard;
#endif

  Surface surface = ThisPerson();
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  light = Worn(surface, light);
#endif
  vec3 ember = mix(vec3(0.80, 1.0, 1.0), vec3(0.04, 0.42, 0.72), sqrt(along));
  vec3 edge = ember * texture(_RampTex, vec2(along, 0.5)).rgb;
  float glow = (1.0 - along * along) * min(_Threshold * 40.0, 1.0);
#ifdef SKINNED
  if (glass > 0.0) edge = mix(edge, kGlass, 1.0 - glow);
  glow = max(glow, glass);
#endif
  result = vec4(mix(Shown(surface, light), edge, glow), 1.0);
}
#endif
