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
#include "include/Noise.glsl"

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

const float kHolesPowder = 2.0;  // metres: of a larger one nothing stands that was struck

void main() {
  Surface surface = ThisSurface();
  float seed = dot(_Pane, vec4(3.1, 5.3, 7.7, 9.1));
  Breakage broken = BreakageAt(onPane - _Pane.zw, _Hole, seed);
  float gap = min(broken.intoHole, PastTeeth(onPane, _Pane.xy, seed));
  if (gap > 0.0) discard;
  float pixel = length(fwidth(onPane)) * 0.7 + 1e-5;
  // Each piece has turned a little, and mirrors another part of the sky.
  vec3 turn = vec3(Chance(broken.piece, seed), Chance(broken.piece + 50.0, seed), Chance(broken.piece + 90.0, seed)) - 0.5;
  float glint = Glint(broken, surface.normal, surface.toEye, toSun);
  surface.normal = normalize(surface.normal + turn * (0.2 * broken.loose));
  vec3 day = (surface.light + MirroredSky(surface)) * 0.6 + 0.05;
  float shine = broken.loose * (0.04 + 0.28 * Chance(broken.piece, seed)) + 0.5 * Mirroring(surface);
  vec4 glass = vec4(MirroredSky(surface) * 0.8 + day * 0.2, shine);
  // Right at the hole it is crushed to powder.
  float powder = Noise(onPane * 70.0) * 0.6 + Noise(onPane * 23.0) * 0.7 - 0.25 + gap * 16.0;
  glass = mix(glass, vec4(day, 0.8), smoothstep(0.0, 0.5, powder) * step(_Hole, kHolesPowder));
  float line = CrackIn(pixel, broken.toCrack);
  glass = mix(glass, vec4(day * (0.5 + glint), 1.0), line * clamp(0.2 + 0.9 * glint, 0.0, 1.0));
  vec4 edge = BrokenEdge(gap, pixel, day);
  glass = mix(glass, vec4(edge.rgb, 1.0), edge.a);
  result = vec4(Shown(surface, glass.rgb), glass.a);
}
#endif
