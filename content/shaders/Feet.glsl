// Dirt, moss and shade around whatever stands on a district's ground, with a ragged border. The vertices' alpha tells how
// much.
#pragma blend multiply
#pragma onSurface
#include "include/View.glsl"
#include "include/Air.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

out float dirt;
out vec2 place;

void main() {
  vec3 point = vec4(position, 1.0) * Placement();
  dirt = color.a * (1.0 - FogAt(distance(point, eye))) * (1.0 - snow);
  place = point.xz;
  gl_Position = WorldToClip(point);
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const vec3 kTaken = vec3(0.85, 0.88, 0.91);  // of the light
const vec3 kTakenByMoss = vec3(0.83, 0.81, 0.91);
const float kRagged = 1.3;
const float kFrom = 0.28;  // farther out, a post's rim would be a star

in float dirt;
in vec2 place;
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 kept;  // see `Surface.glsl`

void main() {
  float patches = Smooth(place * 1.1);
  float near = max(dirt - kFrom, 0.0) / (1.0 - kFrom);
  float ragged = clamp(near * (1.0 + kRagged * (patches + Smooth(place * 4.7) * 0.4)), 0.0, 0.85);
  result = vec4(1.0 - mix(kTaken, kTakenByMoss, clamp(patches * 4.0, 0.0, 1.0)) * (ragged * ragged * (2.0 - ragged)), 1.0);
  kept = vec4(1.0);
}
#endif
