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
void main() {
  Surface surface = ThisSurface();
  vec3 room = Room(surface.color.rgb * glowShine, surface.light * kDaylight);
  result = vec4(Shown(surface, mix(room, MirroredStreet(surface), Gloss(surface))), 1.0);
}
#endif
