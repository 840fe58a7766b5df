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

  // Each piece that still stands has turned a little, and is frosted with fine splits.
  surface.normal = normalize(surface.normal + (vec3(Chance(broken.piece, seed), Chance(broken.piece + 50.0, seed), Chance(broken.piece + 90.0, seed)) - 0.5) * 0.14);
  vec4 glass = vec4(MirroredStreet(surface) + lamps * 0.2, 1.0) * (0.15 + 0.4 * Chance(broken.piece + 30.0, seed));

  float toCrack = min(abs(intoRoom), broken.toCrack);
  glass = mix(glass, vec4(vec3(0.01, 0.02, 0.03), 1.0), CrackIn(pixel, toCrack - 2.0 * kCrack) * 0.6);
  vec3 edge = (surface.light + MirroredSky(surface)) * 0.7 + lamps * 1.5;
  glass = mix(glass, vec4(edge, 1.0), CrackIn(pixel, toCrack));

  vec4 light = mix(glass, vec4(room, 1.0), clamp(intoRoom / pixel + 0.5, 0.0, 1.0));
  vec4 frame = Frame(surface);
  light = mix(light, vec4(frame.rgb, 1.0), frame.a);
  result = vec4(Shown(surface, light.rgb / light.a), 1.0) * light.a;
}
#endif
