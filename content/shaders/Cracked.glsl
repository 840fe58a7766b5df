// What a shot leaves of a clear pane, laid over it: teeth along the frame, cracks, and the shine of loose pieces. Where
// the glass has fallen out there is nothing. `uv` runs over the pane.
#pragma blend alpha
#pragma onSurface
#pragma twoSided
#pragma property _Pane 0.5 0.5 0 0
#pragma property _Hole 0.25
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Cracks.glsl"

VARYING vec2 onPane;  // metres from its middle

#ifdef VERTEX
uniform vec4 _Pane;  // half its size, and where the bullet struck

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  onPane = (uv * 2.0 - 1.0) * vec2(1.0, -1.0) * _Pane.xy;
}
#endif

#ifdef FRAGMENT
uniform vec4 _Pane;
uniform float _Hole;  // how far from there the glass has fallen out

void main() {
  Surface surface = ThisSurface();
  float seed = dot(_Pane, vec4(3.1, 5.3, 7.7, 9.1));
  Breakage broken = BreakageAt(onPane - _Pane.zw, _Hole, seed);
  float gap = min(broken.intoHole, PastTeeth(onPane, _Pane.xy, seed));
  if (gap > 0.0) discard;
  float pixel = length(fwidth(onPane)) * 0.7 + 1e-5;
  float line = CrackIn(pixel, min(broken.toCrack, -gap));
  // Each piece has turned a little, and mirrors another part of the sky.
  float shine = 0.10 + 0.25 * Chance(broken.piece, seed) + 0.5 * Mirroring(surface);
  vec3 light = (surface.light + MirroredSky(surface)) * 0.6 + 0.06;
  result = vec4(Shown(surface, light), max(shine, 0.85 * line));
}
#endif
