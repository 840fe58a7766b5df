// What a shot does to a window, laid over it: cracks, teeth along the frame, and between them the room in plain sight.
#pragma blend premultiplied
#pragma onSurface
#pragma property _Pane 1 1 0 0
#pragma property _Hole 1
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Panes.glsl"
#include "include/Room.glsl"
#include "include/Cracks.glsl"

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  PlaceRoom();
}
#endif

#ifdef FRAGMENT
uniform vec4 _Pane;   // half its size, and where the bullet struck
uniform float _Hole;  // how far from there the glass has fallen out

const float kRoomPale = 0.18;  // the glass had mirrored the sky over the room, whose bare colours would glow

void main() {
  Surface surface = ThisSurface();
  float pixel = length(fwidth(onPane)) * 0.7 + 1e-5;
  float seed = dot(_Pane, vec4(3.1, 5.3, 7.7, 9.1));
  Breakage broken = BreakageAt(onPane - _Pane.zw, _Hole, seed);
  float intoRoom = min(broken.intoHole, PastTeeth(onPane, _Pane.xy, seed));

  vec3 lamps = surface.color.rgb;
  vec3 room = Room(surface, lamps);
  room = mix(room, vec3(dot(room, vec3(0.3, 0.6, 0.1))), kRoomPale);

  // Each piece that still stands has turned a little, the more the nearer to the hole.
  vec3 turn = vec3(Chance(broken.piece, seed), Chance(broken.piece + 50.0, seed), Chance(broken.piece + 90.0, seed)) - 0.5;
  vec3 whole = surface.normal;
  surface.normal = normalize(surface.normal + turn * (0.16 * broken.loose));
  vec3 mirrored = MirroredStreet(surface) + lamps * 0.2;
  vec4 glass = vec4(mirrored, 1.0) * (broken.loose * (0.12 + 0.42 * Chance(broken.piece + 30.0, seed)));

  vec3 day = (surface.light + MirroredSky(surface)) * 0.55 + lamps * 0.8;
  float glint = Glint(broken, whole, surface.toEye, toSun);
  float line = CrackIn(pixel, broken.toCrack);
  glass = mix(glass, vec4(day * 1.6 * glint, 1.0), line * clamp(0.25 + glint, 0.0, 1.0));
  vec4 edge = BrokenEdge(intoRoom, pixel, day);
  glass = mix(glass, vec4(edge.rgb, 1.0), edge.a);

  vec4 light = mix(glass, vec4(room, 1.0), clamp(intoRoom / pixel + 0.5, 0.0, 1.0));
  vec4 frame = Frame(surface);
  light = mix(light, vec4(frame.rgb, 1.0), frame.a);
  result = vec4(Shown(surface, light.rgb / light.a), 1.0) * light.a;
}
#endif
