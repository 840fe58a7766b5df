// The woods on far hills: crown beside crown, each row before the next one up the slope. A scope tells them apart; to the bare
// eye they are the hill's colour, and hardly mottle it.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 place;  // around the district and up, as the middle sees it
VARYING float mist;  // over the water at the farthest hills' feet, which would else end them like a ruler

#ifdef VERTEX
#include "include/Plants.glsl"

const float kPale = 0.12;
const float kFootBelow = 8.0;  // metres: who stands high up would see the sea below the feet of its hills

void main() {
  PlaceVertex(vec3(0.0, uv.y == 0.0 ? -kFootBelow : 0.0, 0.0), LocalNormal());
  LightPlants(1.0, kPale);
  paint.rgb = mix(paint.rgb, kSnow, 0.8 * LyingSnow());
  place = uv;
  mist = uv.y == 0.0 ? smoothstep(1200.0, 1600.0, distance(eye, worldPosition)) : 0.0;  // islands have rocks there
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kBrightest = 0.76;
const float kReddest = 1.2;  // of the light on it, or an evening sun would turn it brown
const vec2 kCrown = vec2(7.4, 4.4);  // metres from one to the next, and from row to row
const vec2 kRadii = vec2(0.62, 1.15);  // of these
const float kLeavesPerMetre = 0.95;
const float kRagged = 0.42;
const float kRound = 0.85;
const float kBetween = 0.34;  // how much darker it is there
const vec2 kStandsPerMetre = vec2(0.011, 0.034);
const vec3 kStandsDiffer = vec3(0.85, 0.6, 0.5);
const float kClump = 2.6;  // crowns beside each other that one sees as one from afar
const vec3 kClumpsDiffer = vec3(0.55, 0.48, 0.34);
const vec3 kSunnyGreen = vec3(0.68, 0.82, 0.58);
const float kMostMist = 0.85;
const vec3 kKinds = vec3(0.55, 0.30, 0.20);  // how much one crown's colour differs from the next one's

// The crown of a row: from its middle, in radii, and what kind it is, from -0.5 to 0.5.
vec3 CrownAt(vec2 point, float row) {
  point.x += row * 0.618;
  float cell = floor(point.x);
  vec4 chance = Hashes(cell + vec4(0.0, 31.0, 57.0, 83.0), vec4(row));
  return vec3((point - vec2(cell, row) - 0.5 - chance.xy * vec2(0.30, 0.9)) / kRadii, chance.z);
}

void main() {
  Surface surface = UnlitSurface();
  vec2 leaves = vec2(Smooth(place * kLeavesPerMetre), Smooth(place * (kLeavesPerMetre * 1.7) + 31.0));
  vec2 point = place / kCrown + leaves * kRagged;
  float row = floor(point.y);
  vec3 crown = CrownAt(point, row - 1.0);
  if (dot(crown.xy, crown.xy) > 1.0) crown = CrownAt(point, row);
  float rim = dot(crown.xy, crown.xy);

  float shown = clamp(1.4 - fwidth(place.x) * (6.5 / kCrown.x), 0.05, 1.0);
  vec3 right = normalize(vec3(-surface.toEye.z, 0.0, surface.toEye.x));
  surface.normal = normalize(surface.normal + (right * crown.x + vec3(0.0, crown.y, 0.0)) * (kRound * shown));
  LightUp(surface);
  surface.light.r = min(surface.light.r, surface.light.g * kReddest);
  float tone = leaves.x * 0.5 + leaves.y * 0.35 - kBetween * smoothstep(0.45, 1.3, rim);
  // Old stands, young ones and clearings are seen from anywhere.
  float stands = Smooth(place * kStandsPerMetre + leaves * 0.3);
  vec2 afar = place / (kCrown * kClump) + leaves * 0.2;
  float rowAfar = floor(afar.y);
  vec3 clump = CrownAt(afar, rowAfar - 1.0);
  if (dot(clump.xy, clump.xy) > 1.0) clump = CrownAt(afar, rowAfar);
  float clumped = (clump.z * 0.7 + clump.y * 0.35 - 0.25 * smoothstep(0.4, 1.2, dot(clump.xy, clump.xy))) * (1.0 - shown);
  vec3 light = surface.color.rgb * kSunnyGreen * surface.light *
               (1.0 + shown * (tone + crown.z * kKinds) + stands * kStandsDiffer + clumped * kClumpsDiffer);
  light = mix(light, skyHorizon, kMostMist * smoothstep(0.0, 1.0, mist));
  result = vec4(Develop(light * Eased(light, kBrightest), worldPosition), Alpha(surface));
}
#endif
