// What panes mirror. Include it after Surface.glsl.
#include "include/Noise.glsl"
#ifdef FRAGMENT
const float kAcrossStreet = 24.0;  // metres
const float kHouseWidth = 9.0;
const float kSoftEdge = 0.7;
const vec2 kWindowSpacing = vec2(2.3, 3.1);
const float kUpperFloors = 6.0;  // from here on one may see the ground in a pane

// How much of the light comes from the mirrored world: little from the front, nearly all along the pane.
float Gloss(Surface surface) {
  float squared = surface.grazing * surface.grazing;
  return 0.28 + 0.72 * squared * (0.35 + 0.65 * surface.grazing);
}

// How much of the trees and parked cars before those houses one sees there.
float TreesAndCars(vec2 place) {
  vec2 toCrown = (vec2(fract(place.x / 8.5) - 0.5, 0.0) * 8.5 + vec2(0.0, place.y - 4.6)) / vec2(2.1, 1.8);
  float crown = smoothstep(1.05, 0.9, length(toCrown) + 0.12 * sin(place.x * 7.0) * sin(place.y * 6.0));
  float trunk = smoothstep(0.2, 0.12, abs(toCrown.x) * 2.1) * step(place.y, 4.0);
  vec2 toCar = abs(vec2(fract(place.x / 5.6 + 0.2) - 0.5, 0.0) * 5.6 + vec2(0.0, place.y - 0.6));
  float car = smoothstep(0.05, -0.05, toCar.y - 0.9 + 0.5 * smoothstep(0.9, 1.5, toCar.x)) * smoothstep(2.2, 2.1, toCar.x);
  return max(max(crown, trunk), car);
}

// The houses across the street, with the sky over their roofs. They shift as one walks by, and sway a little, as panes
// are never quite even. Who looks down at a pane sees them too, and not the street. `ray` is where the pane shows, `sky` what
// it mirrors of that.
vec3 MirroredHouses(Surface surface, vec3 ray, vec3 sky) {
  float metres = kAcrossStreet / max(dot(ray, surface.normal), 0.25);
  vec3 sway = sin(worldPosition.yxz * 0.9 + worldPosition.zyx * 0.6);
  vec2 place = vec2(dot(worldPosition.xz + ray.xz * metres, vec2(surface.normal.z, -surface.normal.x)),
                    min(worldPosition.y, 9.0) + abs(ray.y) * metres * 0.55) + sway.xy * 0.06;
  // Where two of them meet, one runs into the other: a sharp edge would cut a pane in two, in steps.
  float wall = round(place.x / kHouseWidth);
  float fromWall = place.x - wall * kHouseWidth;
  float share = clamp(fromWall / max(kSoftEdge, fwidth(place.x)) + 0.5, 0.0, 1.0);
  vec2 houses = vec2(wall - 1.0, wall);
  vec2 tones = fract(houses * 0.618);
  float tone = mix(tones.x, tones.y, share);
  vec2 above = clamp((8.0 + 13.0 * fract(houses * 0.382) - place.y) / kSoftEdge, 0.0, 1.0);
  float isHouse = mix(above.x, above.y, share);
  vec2 inWindow = abs(fract(place / kWindowSpacing) - 0.5);
  // With sharp edges they look like torn curtains.
  float besideWindow = mix(0.45, 1.0, smoothstep(0.16, 0.36, max(inWindow.x, inWindow.y)));
  vec3 paint = mix(vec3(0.13, 0.12, 0.12), vec3(0.25, 0.27, 0.28), tone) * besideWindow;
  vec3 light = ambientAbove + sunColor * max(-dot(surface.normal, toSun), 0.0);
  vec3 mirrored = mix(sky, paint * light, isHouse);
  return mix(mirrored, vec3(0.035, 0.05, 0.035) * light, TreesAndCars(place));
}

// What lies before a house on a hill, or before upper floors: lawns and hedges with paving among them, in the day's own
// light, and its haze where they are far.
vec3 MirroredGround(vec3 ray) {
  float spots = Smooth(worldPosition.xz * 0.5 + ray.xz * (1.5 / (0.15 - ray.y)));
  vec3 paint = mix(vec3(0.11, 0.17, 0.07), vec3(0.36, 0.32, 0.25), clamp(spots * 2.0 + 0.5, 0.0, 1.0));
  return mix(skyHorizon * 0.7, paint * (ambientAbove * 0.8 + sunColor * 0.5), smoothstep(0.0, 0.18, -ray.y));
}

// Panes of cars lean, and are too small to show a street: in pieces it would look like dirt on them. So they are dark below the
// horizon, and above it as pale as the sky. So are skylights, which would else be bright blue spots.
vec3 MirroredAslant(vec3 ray) {
  vec3 sky = SkyColor(vec3(ray.x, max(ray.y, 0.02), ray.z));
  return mix(ambientBelow * 0.15, mix(vec3(dot(sky, vec3(0.3, 0.6, 0.1))), sky, 0.6) * 0.5, smoothstep(-0.05, 0.5, ray.y));
}

vec3 MirroredStreet(Surface surface) {
  const float kUpright = 0.02;
  vec3 ray = reflect(-surface.toEye, surface.normal);
  if (surface.normal.y > kUpright) return MirroredAslant(ray);
  if (ray.y < 0.0 && worldPosition.y > kUpperFloors) return MirroredGround(ray);
  return MirroredHouses(surface, ray, MirroredSky(surface));
}
#endif
