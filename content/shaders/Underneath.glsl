// The shade of a fallen one's limb on the ground just below it, where it hides the sky. A quad on the ground, "_Size" metres
// wide and long; the limb runs from "_From" to "_To", which are metres from the quad's middle, z away from whoever looks at
// it, w the limb's radius. "_Unevenness": metres by which the ground may stand out of the quad.
#pragma blend multiply
#pragma twoSided
#pragma onSurface
#include "include/View.glsl"
#include "include/Air.glsl"

#pragma property _From 0 0 0 0
#pragma property _To 0 0 0 0
#pragma property _Size 1 1 0 0
#pragma property _Unevenness 0

#ifdef VERTEX
#include "include/Placement.glsl"

uniform vec4 _Size;
uniform float _Unevenness;

out vec2 place;
out float clearness;

void main() {
  vec3 point = vec4(position, 1.0) * Placement();
  float metres = distance(point, eye);
  place = position.xy * _Size.xy;
  clearness = 1.0 - FogAt(metres);
  gl_Position = WorldToClip(point);
  vec4 nearer = WorldToClip(mix(point, eye, min(_Unevenness / metres, 0.5)));
  gl_Position.z = nearer.z / nearer.w * gl_Position.w;
}
#endif

#ifdef FRAGMENT
const float kDarkest = 0.45;  // several limbs lie over each other
const float kLeast = 0.04;    // the quad ends where the shade does
const float kNear = 0.09;     // metres above the ground, from which on a limb seems to touch it
const float kFaint = 0.3;     // of the shade is left of one that is higher up
const float kInner = 0.5;     // of its radius: so far aside the shade of one that touches the ground is full
const float kOuter = 1.7;

uniform vec4 _From;
uniform vec4 _To;

in vec2 place;
in float clearness;
out vec4 result;

void main() {
  float radius = _From.w;
  vec3 along = _To.xyz - _From.xyz;
  vec3 toLimb = _From.xyz - vec3(place, 0.0);
  toLimb += along * clamp(-dot(toLimb, along) / max(dot(along, along), 1e-6), 0.0, 1.0);
  float away = max(length(toLimb), radius);
  float near = 1.0 - smoothstep(0.02, kNear, -toLimb.z - radius);
  float touching = 1.0 - smoothstep(kInner, kOuter, length(toLimb.xy) / radius);
  float hidden = max(-toLimb.z, 0.0) * radius * radius / (away * away * away);
  float shade = max(clamp((hidden - kLeast) / (1.0 - kLeast), 0.0, 1.0) * mix(kFaint, 1.0, near), touching * near);
  result = vec4(vec3(1.0 - kDarkest * clearness * shade), 1.0);
}
#endif
