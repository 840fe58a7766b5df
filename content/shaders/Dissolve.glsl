// Burns a hole around "_StartPoint" whose radius is "_Threshold" times "_MaxDistance". The inside is "_BackColor", and
// so is the ghost that is left of what has burnt; it lies behind all that is near, so it needs a camera of its own.
// Where a head is opened, "_Crown" points to its top and has a w of 1: hair and hat burn too, and leave no ghost.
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

const vec3 kGhostRim = vec3(0.10, 0.36, 0.52);
const float kGhostDepth = 0.98;
const float kDepthOfBody = 0.16;
const float kChin = -0.15;
const float kEaseOfHats = 0.55;
const float kFarthestInside = 0.2;  // metres from the hole's edge, through which one sees it

void main() {
  Surface surface = ThisPerson();
  vec3 offset = worldPosition - _StartPoint.xyz;
  float grain = Noise((offset.xy + offset.z * vec2(0.8, 0.3)) * 30.0);
  // Towards the eye the hole goes through whatever shell he wears, however far it stands out.
  vec3 within = offset - surface.toEye * max(dot(offset, surface.toEye) - kDepthOfBody, 0.0);
  float reach = length(within) / _MaxDistance * (0.92 + 0.16 * grain);
  float height = dot(offset, _Crown.xyz);
  reach *= 1.0 - kEaseOfHats * _Crown.w * smoothstep(-0.1, 0.03, height);
  float left = mix(grain, reach, _DistanceEffect) - _Threshold;
  float along = clamp(left / max(_EdgeLength, 1e-4), 0.0, 1.0);
#ifdef SKINNED
  if (!gl_FrontFacing && (IsThin() || left * _MaxDistance > kFarthestInside)) discard;
#endif
  vec3 ember = mix(vec3(0.80, 1.0, 1.0), vec3(0.04, 0.42, 0.72), sqrt(along));
  vec3 edge = ember * texture(_RampTex, vec2(along, 0.5)).rgb;

  // Pushed back by a share of the depth, the ghost's surfaces keep their order.
  gl_FragDepth = left < 0.0 || !gl_FrontFacing ? mix(gl_FragCoord.z, 1.0, kGhostDepth) : gl_FragCoord.z;
  if (left < 0.0) {
    if (_Crown.w > 0.0 && height > kChin) discard;
    result = vec4(_BackColor.rgb + kGhostRim * pow(surface.grazing, 4.0), 1.0);
    return;
  }

  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  light = Worn(surface, light);
#endif
  vec3 body = gl_FrontFacing ? Shown(surface, light) : _BackColor.rgb;
  result = vec4(mix(body, edge, (1.0 - along * along) * min(_Threshold * 40.0, 1.0)), 1.0);
}
#endif
