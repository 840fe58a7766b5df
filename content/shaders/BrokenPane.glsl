// What a shot does to a window, laid over it: cracks, teeth along the frame, and between them the room. "uv" is the place
// in metres from the pane's middle.
#pragma blend premultiplied
#pragma onSurface
#pragma property _Pane 1 1 0 0
#pragma property _Hole 1
#pragma property _HasGoods 0
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Panes.glsl"

VARYING vec2 place;

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  place = uv;
}
#endif

#ifdef FRAGMENT
uniform vec4 _Pane;       // half its size, and where the bullet struck
uniform float _Hole;      // how far from there the glass has fallen out
uniform float _HasGoods;  // which are drawn already, and stand before any room

const float kSplits = 15.0;
const float kTurn = 6.2832;
const float kRoomDepth = 2.6;

float Chance(float number) { return fract(sin(number * 12.9898 + dot(_Pane, vec4(3.1, 5.3, 7.7, 9.1))) * 4375.85); }

// The room behind the pane, in the light of its lamp and of what the window lets in.
vec3 Room(Surface surface, vec3 lamp) {
  vec3 right = normalize(vec3(1e-5 - surface.normal.z, 0.0, surface.normal.x));
  vec3 up = cross(right, surface.normal);
  vec3 ray = -vec3(dot(surface.toEye, right), dot(surface.toEye, up), dot(surface.toEye, surface.normal));
  vec2 towards = sign(ray.xy);
  vec2 walls = _Pane.xy + vec2(0.7, 0.4);
  vec3 metres = vec3((towards * walls - place) / (ray.xy + towards * 1e-4), kRoomDepth / max(-ray.z, 1e-3));
  float reach = min(metres.x, min(metres.y, metres.z));
  vec3 point = vec3(place, 0.0) + ray * reach;
  bool isBack = reach == metres.z;
  bool isSide = !isBack && reach == metres.x;
  vec3 paint = isBack || isSide ? mix(vec3(0.66, 0.50, 0.33), vec3(0.56, 0.54, 0.40), Chance(3.0)) * (isSide ? 0.7 : 1.0)
               : ray.y < 0.0    ? vec3(0.36, 0.22, 0.12)
                                : vec3(0.70, 0.66, 0.58);
  if ((isBack || isSide) && point.y + walls.y < 0.95) paint *= 0.6;  // panelling
  vec2 inPicture = vec2(0.42, 0.3) - abs(point.xy - vec2(Chance(7.0) - 0.5, 0.2) * walls);
  float picture = min(inPicture.x, inPicture.y);
  if (isBack && picture > 0.0) paint = picture < 0.06 ? vec3(0.16, 0.09, 0.04) : vec3(0.22, 0.36, 0.42);
  vec3 toLamp = vec3(0.0, walls.y - 0.3, -kRoomDepth * 0.6) - point;
  vec3 daylight = (ambientAbove + sunColor * 0.1 + lampLight * 0.2) / (1.0 + point.z * point.z * 0.6);
  return paint * (daylight + lamp * vec3(1.05, 0.97, 0.86) * (1.2 + 5.0 / (1.0 + dot(toLamp, toLamp))));
}

// The distance at which a line between two corners is met, `share` of the way round from the first to the second.
float Between(float one, float other, float share) {
  const float angle = kTurn / kSplits;
  return one * other * sin(angle) / (one * sin(share * angle) + other * sin((1.0 - share) * angle));
}

// How far the glass still reaches from the frame, `along` metres down one of its sides.
float Teeth(float along, float side) {
  float cell = floor(along);
  float peak = 0.2 + 0.6 * Chance(cell + side);
  float within = along - cell;
  float height = Chance(cell + side + 0.5);
  return height * height * height * min(within / peak, (1.0 - within) / (1.0 - peak));
}

void main() {
  Surface surface = ThisSurface();
  float pixel = length(fwidth(place)) * 0.7 + 1e-5;
  vec2 offset = place - _Pane.zw;
  float radius = length(offset);

  // Cracks run outwards, and the hole's edge is straight from one to the next.
  float turns = (atan(offset.y, offset.x) / kTurn + 0.5) * kSplits;
  float split = floor(turns);
  float next = mod(split + 1.0, kSplits);
  float within = turns - split;
  vec2 corners = vec2(Chance(split), Chance(next));
  float intoHole = _Hole * Between(0.3 + 0.7 * corners.x, 0.3 + 0.7 * corners.y, within) - radius;
  float toRing = _Hole * Between(1.2 + 0.5 * corners.y, 1.2 + 0.5 * Chance(mod(split + 2.0, kSplits)), within) - radius;

  vec2 toFrame = _Pane.xy - abs(place);
  vec2 side = step(0.0, place) * 40.0;
  float teeth = max(Teeth(place.y * 2.7, 11.0 + side.x) * 0.34 - toFrame.x, Teeth(place.x * 2.7, 131.0 + side.y) * 0.34 - toFrame.y);
  teeth = max(teeth, max(Teeth(place.y * 9.0, 311.0 + side.x) * 0.1 - toFrame.x, Teeth(place.x * 9.0, 431.0 + side.y) * 0.1 - toFrame.y));
  float pastTeeth = min(-teeth, min(toFrame.x, toFrame.y) - 0.012);
  float intoRoom = min(intoHole, pastTeeth);

  vec3 lamp = surface.color.a < 0.5 ? surface.color.rgb * glowShine : vec3(0.0);
  vec4 room = vec4(Room(surface, lamp), 1.0) * (1.0 - 0.75 * _HasGoods);

  // Each piece that still stands has turned a little.
  float piece = split + (toRing < 0.0 ? 20.0 : 0.0);
  surface.normal = normalize(surface.normal + (vec3(Chance(piece), Chance(piece + 50.0), Chance(piece + 90.0)) - 0.5) * 0.14);
  vec4 glass = vec4(MirroredStreet(surface) + lamp * 0.3, 1.0) * (0.04 + 0.22 * Chance(piece + 30.0)) * (1.0 + _HasGoods);

  float toSplit = min(within, 1.0 - within) / kSplits * kTurn * radius;
  float toCrack = min(abs(intoRoom), min(abs(toRing), toSplit));
  float crack = clamp((0.006 - toCrack) / pixel + 0.5, 0.0, 1.0) * min(0.012 / pixel, 1.0);
  glass = mix(glass, vec4((surface.light + MirroredSky(surface)) * 0.55 + lamp * 1.5, 1.0), crack * 0.8);

  vec4 light = mix(glass, room, clamp(intoRoom / pixel + 0.5, 0.0, 1.0));
  result = vec4(Shown(surface, light.rgb / light.a), 1.0) * light.a;
}
#endif
