// What a shot leaves of a clear pane, laid over it: the jagged edge of a hole, cracks, and the shine of loose pieces.
// `uv` runs over a square with the shot in its middle.
#pragma blend alpha
#pragma onSurface
#pragma twoSided
#pragma property _Seed 0
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Cracks.glsl"

VARYING vec2 fromShot;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  fromShot = uv * 2.0 - 1.0;
}
#endif

#ifdef FRAGMENT
uniform float _Seed;

const float kHole = 0.3;  // of the way to the square's edge

void main() {
  Surface surface = ThisSurface();
  Breakage broken = BreakageAt(fromShot, kHole, _Seed);
  if (broken.intoHole > 0.0) discard;
  float pixel = length(fwidth(fromShot)) * 0.7 + 1e-5;
  float near = 1.0 - smoothstep(0.35, 1.0, length(fromShot));
  float line = clamp((0.012 - min(broken.toCrack, -broken.intoHole)) / pixel + 0.5, 0.0, 1.0);
  float frost = 0.10 + 0.35 * Chance(broken.piece, _Seed);
  vec3 light = (surface.light + MirroredSky(surface)) * 0.6 + 0.06;
  result = vec4(Shown(surface, light), max(frost, line) * near);
}
#endif
