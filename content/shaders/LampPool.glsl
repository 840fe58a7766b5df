// The circles of light that a district's lamps throw on the ground by night, and their halos in fog. Each is a flat
// triangle around the circle, where `uv` has the length 1. The vertices' alpha is 1 for circles on the ground, or down to 0.6
// for brighter ones, and 0 for halos, which turn towards whoever looks.
#pragma blend additive
#pragma twoSided
#pragma onSurface
#pragma lamplight 0.5
#include "include/View.glsl"
#include "include/Air.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

out vec2 fromMiddle;
out vec3 shine;

const float kByDay = 0.5;
const float kPool = 0.11;
const float kHalo = 0.30;
const float kHaloRadius = 2.2;

void main() {
  vec3 point = vec4(position, 1.0) * Placement();
  bool isHalo = color.a < 0.5;
  float fog = FogAt(distance(point, eye));
  float strength = max(lampStrength - kByDay, 0.0) * (1.0 - fog * fog);
  if (isHalo) {
    vec3 lamp = point - vec3(uv.x, 0.0, uv.y) * kHaloRadius;
    vec3 toEye = normalize(eye - lamp);
    vec3 right = normalize(vec3(toEye.z, 0.0, -toEye.x) + vec3(1e-4, 0.0, 0.0));
    point = lamp + (right * uv.x + cross(toEye, right) * uv.y) * kHaloRadius;
    strength *= kHalo * min(fogPerMetre * 150.0, 1.0);
  } else {
    strength *= kPool * (1.0 - snow) / (color.a * color.a);
  }
  fromMiddle = uv;
  shine = LinearColor().rgb * strength;
  gl_Position = strength > 0.0 ? WorldToClip(point) : vec4(0.0, 0.0, 2.0, 1.0);
}
#endif

#ifdef FRAGMENT
in vec2 fromMiddle;
in vec3 shine;
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 kept;  // see `Surface.glsl`

void main() {
  float left = max(1.0 - dot(fromMiddle, fromMiddle), 0.0);
  result = vec4(shine * (left * left), 0.0);
  kept = vec4(0.0);
}
#endif
