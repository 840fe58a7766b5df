// The walls of far houses, whose windows are drawn instead of built. "uv" counts the windows to the right and the floors
// upwards, from whole numbers that are the house's own; the vertices' alpha tells what its windows are like.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 place;
flat VARYING vec4 opening;   // a window's left, lower, right and upper edge, within its share of the wall
flat VARYING vec4 shutters;  // their colour; a: whether there are any

#ifdef VERTEX
// In the order of art/city/kit.py.
const vec4 kOpenings[4] = vec4[](
    vec4(0.33, 0.24, 0.67, 0.78),   // town house
    vec4(0.25, 0.24, 0.75, 0.80),   // flats
    vec4(0.08, 0.25, 0.92, 0.84),   // offices
    vec4(0.16, 0.08, 0.84, 0.80));  // villa
const vec3 kShutters[4] = vec3[](vec3(0.05, 0.16, 0.14), vec3(0.30, 0.07, 0.05), vec3(0.08, 0.15, 0.28), vec3(0.62, 0.58, 0.48));

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  int kind = min(int((1.0 - color.a) * (255.0 / 16.0) + 0.5), 3);
  float house = floor(uv.x / 64.0);
  place = uv;
  opening = kOpenings[kind];
  shutters = vec4(kShutters[int(mod(house, 4.0))], kind == 0 && mod(house, 3.0) > 0.5 ? 1.0 : 0.0);
}
#endif

#ifdef FRAGMENT
const float kBrightest = 0.76;  // as masonry
const float kFrame = 0.045;
const vec3 kFramePaint = vec3(0.72, 0.70, 0.64);
const vec3 kDarkRoom = vec3(0.035, 0.045, 0.06);
const vec3 kLamp = vec3(1.0, 0.62, 0.26);
const vec3 kOfficeLamp = vec3(0.62, 0.80, 0.86);
const vec3 kFromStreet = vec3(0.11, 0.062, 0.028);  // by night, on the lowest floors

vec2 pixel;

// The share of the pixel that lies in a box.
float Within(vec2 point, vec4 box) {
  vec2 inside = clamp(min(point - box.xy, box.zw - point) / pixel + 0.5, 0.0, 1.0);
  vec2 most = min((box.zw - box.xy) / pixel, 1.0);
  return inside.x * inside.y * most.x * most.y;
}

void main() {
  Surface surface = ThisSurface();
  pixel = fwidth(place) + 1e-4;
  vec2 window = floor(place);
  vec2 point = place - window;
  vec4 chance = fract(sin(dot(window, vec2(12.99, 78.23)) + vec4(0.0, 1.0, 2.0, 3.0)) * 4375.85);

  // The wall, with a ledge at each floor and its shadow.
  float fine = clamp(1.5 - 2.0 * max(pixel.x, pixel.y), 0.0, 1.0);
  vec3 wall = surface.color.rgb;
  wall *= 1.0 + (Within(point, vec4(-1.0, 0.0, 2.0, 0.05)) * 0.22 - Within(point, vec4(-1.0, 0.93, 2.0, 1.0)) * 0.16) * fine;
  float width = opening.z - opening.x;
  vec4 doors = vec4(opening.x - width * 0.52, opening.y, opening.z + width * 0.52, opening.w);
  wall = mix(wall, shutters.rgb, Within(point, doors) * shutters.a * fine);
  vec4 frame = opening + vec4(-kFrame, -kFrame, kFrame, kFrame);
  wall = mix(wall, kFramePaint, Within(point, frame) * fine);
  vec3 light = wall * (surface.light + kFromStreet * (lampStrength * exp(-0.05 * max(worldPosition.y, 0.0))));
  light = Bleached(light, kBrightest);

  // The pane: a dark room with its curtains or its lamp, and the sky before it.
  vec2 across = (point - opening.xy) / (opening.zw - opening.xy);
  float curtain = step(chance.x, 0.45) * smoothstep(0.20, 0.30, abs(across.x - 0.5)) + step(chance.y, 0.3) * step(chance.z, across.y);
  vec3 room = mix(kDarkRoom, vec3(0.42, 0.38, 0.32), min(curtain, 1.0) * 0.6 * fine);
  room *= surface.light * mix(0.45, 1.0, step(across.y, 0.9));
  room += mix(kLamp, kOfficeLamp, chance.y * chance.y) * (glowShine * step(chance.w, 0.34) * (0.5 + 0.5 * chance.z) * (1.0 - 0.4 * min(curtain, 1.0)));
  float mirrored = 0.07 + 0.26 * chance.y * chance.y + 0.14 * smoothstep(-0.25, 0.25, across.y - across.x);
  vec3 pane = mix(room, mix(skyHorizon, skyTop, across.y * 0.5 + 0.1), mirrored);
  float bars = max(Within(point, vec4(0.488, opening.y, 0.512, opening.w)), Within(across, vec4(0.0, 0.62, 1.0, 0.67)));
  pane = mix(pane, kFramePaint * surface.light * 0.8, bars * fine);

  // Windows finer than pixels would flicker.
  float far = smoothstep(0.6, 1.2, max(pixel.x, pixel.y));
  float share = mix(Within(point, opening), (opening.z - opening.x) * (opening.w - opening.y), far);
  light = mix(light, pane, share);
  result = vec4(Develop(light, worldPosition), Alpha(surface));
}
#endif
