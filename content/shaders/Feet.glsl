// Dirt and shade around whatever stands on a district's ground. The vertices' alpha tells how much.
#pragma blend multiply
#pragma onSurface
#include "include/View.glsl"
#include "include/Air.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

out float dirt;

void main() {
  vec3 point = vec4(position, 1.0) * Placement();
  dirt = color.a * (1.0 - FogAt(distance(point, eye))) * (1.0 - snow);
  gl_Position = WorldToClip(point);
}
#endif

#ifdef FRAGMENT
const vec3 kTaken = vec3(0.85, 0.88, 0.91);  // of the light

in float dirt;
layout(location = 0) out vec4 result;
layout(location = 1) out vec4 kept;  // see `Surface.glsl`

void main() {
  result = vec4(1.0 - kTaken * (dirt * dirt * (2.0 - dirt)), 1.0);
  kept = vec4(1.0);
}
#endif
