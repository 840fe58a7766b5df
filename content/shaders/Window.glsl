// The panes of houses, with the rooms behind them.
#pragma pane 0 1
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#include "include/Panes.glsl"
#include "include/Room.glsl"

VARYING float aboveRoofs;  // how much of the sky one sees in the pane, over the houses across the street
VARYING float coating;     // by how much the glass is more of a mirror than a plain pane
flat VARYING vec3 tint;    // of what one sees through it

#ifdef VERTEX
void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  PlaceRoom();
  aboveRoofs = smoothstep(10.0, 26.0, worldPosition.y);
  // A low, red sun outshines the rooms.
  float evening = smoothstep(0.4, 0.75, 1.0 - sunColor.b / sunColor.r);
  bool isOffice = cell.y == 2.0;
  bool isDay = sunColor.r > 1.0;
  coating = isDay ? aboveRoofs * mix(0.14, 0.26, evening) + (isOffice ? 0.25 : cell.y == kShopsRow ? 0.17 : 0.0) : 0.0;
  tint = isOffice && isDay ? vec3(0.5, 0.66, 0.74) : vec3(1.0);
}
#endif

#ifdef FRAGMENT
const float kNetDulls = 0.7;  // what one sees mirrored before it
const vec2 kShift = vec2(7.0, 4.0);
const vec2 kStreaksPerMetre = vec2(0.75, 0.13);  // across them and along them
const float kSoftStreak = 0.22;
const float kClear = 0.5;  // of what a pane mirrors, beside its streaks
const float kHaze = 0.1;  // on lit glass, so that people stand out against it

const float kLintelsShade = 4.0;  // one over how far down it reaches

// Less than other panes mirror: players seek their targets in here.
float GlossOfWindow(Surface surface) {
  float squared = surface.grazing * surface.grazing;
  return 0.13 + 0.7 * squared * squared;
}

// A pane is clear but for soft slanting streaks, which shift as one walks by: an even shine would make it milky. No two panes
// hang quite alike, so each has its own, and many have none.
float Streaks() {
  vec2 place = mat2(1.0, -0.5, 0.5 + 0.3 * own, 1.0) * onPane + dot(hidden, kShift);
  float streak = Smooth(place * kStreaksPerMetre + own * vec2(91.0, 37.0));
  return smoothstep(0.0, kSoftStreak, streak) * smoothstep(0.25, 0.6, own);
}

// The houses across the street; before upper floors the sky with its clouds, over the hills. Without them a pane would be
// one flat colour. Who looks down at a house sees what grows and lies before it; but offices mirror the sky from wherever
// one looks. Each is worked out once: a processor works out both sides of a choice.
vec3 Mirrored(Surface surface) {
  vec3 ray = reflect(-surface.toEye, surface.normal);
  vec3 sky = MirroredSky(surface);
  vec3 houses = MirroredHouses(surface, ray, sky);
  vec3 ground = MirroredGround(ray);

  float height = abs(ray.y);
  vec2 drift = ray.xz * (3.0 / (height + 0.25));
  float clouds = Smooth(drift);
#ifdef SOFT_SHADOWS  // the lowest quality can't afford their fringes
  clouds += Smooth(drift * 2.3) * 0.5;
#endif
  float cloud = clamp(clouds * 2.4 + 0.35, 0.0, 1.0);
  vec3 cloudy = mix(sky, skyHorizon * 0.45 + sunColor * 0.22, cloud * 0.75);
  float hills = 0.07 + 0.05 * sin((ray.x - ray.z) * 4.0);
  vec3 above = mix(hazeColor * 0.5, cloudy, smoothstep(-0.01, 0.01, height - hills));

  bool showsGround = ray.y < 0.0 && tint.r == 1.0;
  return mix(showsGround && worldPosition.y > kUpperFloors ? ground : houses, showsGround ? ground : above, aboveRoofs);
}

void main() {
  Surface surface = ThisSurface();
  vec3 lamps = surface.color.rgb;
  vec3 room = Room(surface, lamps) * tint + lamps * kHaze;
  vec4 frame = Frame(surface);
  float gloss = min((GlossOfWindow(surface) + coating) * mix(kClear, 1.2, Streaks()), 0.95) * (1.0 - kNetDulls * veil);
  vec3 light = mix(mix(room, Mirrored(surface), gloss), frame.rgb, frame.a);
  float toLintel = fields.y + framePaint.w - onPane.y;
  result = vec4(Shown(surface, light * (0.6 + 0.4 * min(toLintel * kLintelsShade, 1.0))), 1.0);
}
#endif
