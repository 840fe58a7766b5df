// The panes of houses, with the rooms behind them.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Panes.glsl"
#include "include/Room.glsl"

VARYING float aboveRoofs;   // how much of the sky one sees in the pane, over the houses across the street
VARYING float skysGloss;    // by how much that makes it more of a mirror

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  PlaceRoom();
  aboveRoofs = smoothstep(14.0, 34.0, worldPosition.y);
  // A low, red sun outshines the rooms.
  float evening = smoothstep(0.4, 0.75, 1.0 - sunColor.b / sunColor.r) * step(1.0, sunColor.r);
  skysGloss = aboveRoofs * mix(0.14, 0.46, evening);
}
#endif

#ifdef FRAGMENT
const float kHaze = 0.1;  // on lit glass, so that people stand out against it

void main() {
  Surface surface = ThisSurface();
  vec3 lamps = surface.color.rgb * glowShine;
  vec3 room = Room(surface, lamps) + lamps * kHaze;
  vec3 mirrored = mix(MirroredStreet(surface), MirroredSky(surface), aboveRoofs);
  result = vec4(Shown(surface, mix(room, mirrored, min(Gloss(surface) + skysGloss, 1.0))), 1.0);
}
#endif
