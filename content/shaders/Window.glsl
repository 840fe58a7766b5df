// The panes of houses, with the rooms behind them.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Panes.glsl"
#include "include/Room.glsl"

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  PlaceRoom();
}
#endif

#ifdef FRAGMENT
const float kHaze = 0.1;  // on lit glass, so that people stand out against it

void main() {
  Surface surface = ThisSurface();
  vec3 lamps = surface.color.rgb * glowShine;
  vec3 room = Room(surface, lamps) + lamps * kHaze;
  result = vec4(Shown(surface, mix(room, MirroredStreet(surface), Gloss(surface))), 1.0);
}
#endif
