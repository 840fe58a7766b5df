#include "include/View.glsl"
#include "include/Picture.glsl"
// The panoramas of the layers, one below the other. art/city/clouds.py makes them and tells what they hold.
#pragma texture _Clouds

#ifdef FRAGMENT
#include "include/Air.glsl"
#include "include/Noise.glsl"

uniform sampler2D _Clouds;
uniform vec3 toMiddle;
uniform vec3 toRightEdge;
uniform vec3 toTopEdge;

// One for each layer of clouds, the farthest first.
uniform int cloudLayers;
uniform vec4 cloudPlaces[3];  // by how much it is turned, how high it reaches
uniform vec4 cloudColors[3];  // in full light; w: how dense they are
uniform vec4 cloudShades[3];  // in the shade

const float kStarCells = 190.0;
const float kMoonSinks = 0.68;
const float kMoonFaint = 0.85;  // so much less of it shines through clouds than of the sun, or they would have bright rims
const float kMoonlitRim = 2.2;  // of its light, on the upper edges of clouds
const float kSoftFoot = 0.16;   // how high the clouds of the horizon come out of the haze at night
const vec3 kTownGlow = vec3(0.030, 0.017, 0.010);
const float kRowsInPanorama = 384.0;
const vec2 kWisps = vec2(13.0, 85.0);  // to a radian, across and up
const float kWispsDense = 0.24;
const mat2 kFrays = mat2(59.0, 54.0, -54.0, 59.0);  // to a radian, turned
const vec2 kInScope = vec2(0.0007, 0.0002);  // radians to a pixel: finer things begin to show, and are all there
const float kTopOfPanorama = 0.6;  // how steeply a line rises there

// `Hash` is alike in neighbours, which would put stars in pairs.
float Chance(vec3 cell) {
  vec3 mixed = fract(cell * vec3(0.1031, 0.1030, 0.0973));
  mixed += dot(mixed, mixed.yxz + 33.33);
  return fract((mixed.x + mixed.y) * mixed.z);
}

float Starlight(vec3 direction, float pixel) {
  vec3 cell = floor(direction * kStarCells);
  vec3 place = normalize(cell + 0.5);
  // One whose middle lies outside its cell would be cut off, and shine again in the next one.
  if (floor(place * kStarCells) != cell) return 0.0;
  // Many are faint, and a few bright.
  float bright = Chance(cell + 19.0);
  bright *= bright * bright;
  float size = min((pixel * 0.9 + 0.0002) * (0.8 + 0.5 * bright), 0.4 / kStarCells);
  float spot = 1.0 - smoothstep(0.0, size, distance(direction, place));
  return step(0.965, Chance(cell)) * (0.08 + 1.3 * bright * bright) * spot * smoothstep(0.04, 0.35, direction.y);
}

// The sun keeps its hue and has a soft rim: a hard white disc would look cut out. The moon is sharp.
vec3 SunDisc(float aside, float pixel) {
  vec3 disc = sunColor * 4.0;
  disc *= min(1.7 / max(disc.r, max(disc.g, disc.b)), 1.0);
  float rim = sunRadius * 0.25 * (1.0 - min(stars, 1.0)) + pixel;
  return disc * (1.0 - smoothstep(sunRadius - rim, sunRadius + rim, aside));
}

vec3 BehindClouds(vec3 light, float starlight, vec3 direction, float pixel) {
  float clear = 1.0;
  float night = min(stars, 1.0);
  float foot = smoothstep(-0.01, mix(0.03, kSoftFoot, night), direction.y);
  float around = atan(direction.x, direction.z) / 6.2831853;
  vec2 right = vec2(direction.z, -direction.x) * inversesqrt(dot(direction.xz, direction.xz) + 1e-5);
  vec3 toLight = vec3(dot(toSun.xz, right), toSun.y * 0.6 + 0.25, -dot(toSun, direction) * 0.7);
  float sunward = max(-toLight.z * 1.4, 0.0);
  sunward *= sunward * (1.0 - kMoonFaint * night);
  float fray = 0.0;
  if (pixel < kInScope.x) {  // or it would lie over the sky as a weave
    float inScope = smoothstep(kInScope.x, kInScope.y, pixel);
    vec2 place = vec2(around * 6.2831853, direction.y);
    // Without it, edges would be a blur. Thin veils stay smooth.
    vec2 lie = kFrays * place;
    fray = inScope * Smooth(lie + 0.4 * sin(lie.yx * vec2(0.83, 1.21) + vec2(0.0, 1.7)));
    // A clear sky would be one flat colour, and has thin veils in it.
    float veil = Noise((place + vec2(0.0, 0.012 * sin(around * 70.0))) * kWisps + fray * 0.9);
    veil = smoothstep(0.3, 1.1, veil + 0.3 * fray) * inScope;
    light = mix(light, cloudColors[0].rgb, kWispsDense * veil * foot);
  }
  for (int i = 0; i < cloudLayers; ++i) {
    float rise = direction.y / (kTopOfPanorama * cloudPlaces[i].y);
    float row = clamp(1.0 - rise, 0.5 / kRowsInPanorama, 1.0 - 0.5 / kRowsInPanorama);
    vec4 cloud = textureLod(_Clouds, vec2(fract(around + cloudPlaces[i].x), (float(i) + row) / float(cloudLayers)), 0.0);
    cloud.rgb /= max(cloud.a, 1e-3);
    vec2 aside = cloud.rg * 2.0 - 1.0;
    float lit = dot(aside, toLight.xy) + toLight.z * (1.0 - dot(aside, aside) * 0.5);
    float thin = 1.0 - cloud.a;
    lit = clamp((0.5 + 0.55 * lit) * cloud.b + thin * thin * sunward * 0.3, 0.0, 1.0);
    float density = smoothstep(0.0, 1.0, cloud.a + fray * 1.8 * cloud.a * cloud.a * cloud.a * thin);
    density *= cloudColors[i].w * foot * (1.0 - smoothstep(0.75, 1.0, rise));
    vec3 color = mix(cloudShades[i].rgb, cloudColors[i].rgb, lit) + sunGlow * (sunward * sunward * (0.35 + 0.25 * thin));
    color += sunColor * (night * kMoonlitRim * thin * max(aside.y, 0.0));
    light = mix(light, color, density);
    clear *= 1.0 - density;
  }
  return light + starlight * clear * clear * clear;  // the thinnest veil hides them
}

void main() {
  vec2 fromMiddle = uv * 2.0 - 1.0;
  vec3 direction = normalize(toMiddle + toRightEdge * fromMiddle.x + toTopEdge * fromMiddle.y);
  float pixel = length(dFdy(direction));

  vec3 light = SkyColor(direction);
  // The moon hangs lower than its light comes from, where one sees it over the roofs.
  float night = min(stars, 1.0);
  vec3 toDisc = normalize(toSun * vec3(1.0, 1.0 - kMoonSinks * night, 1.0));
  light += sunColor * (night * 0.5 * exp(-distance(direction, toDisc) * 9.0));
  // Measured on the picture, or the disc would be an egg near its edge.
  vec3 ahead = normalize(toMiddle);
  float aside = distance(direction / dot(direction, ahead), toDisc / max(dot(toDisc, ahead), 0.01));
  light += SunDisc(aside, pixel) * (1.0 - 0.5 * night * Noise(direction.xy * 130.0));  // the moon has its seas
  light = BehindClouds(light, stars * Starlight(direction, pixel), direction, pixel);
  // The town's lamps shine on the clouds from below.
  light += kTownGlow * (night * lampStrength * exp(-max(direction.y, 0.0) * 7.0));

  float low = 1.0 - smoothstep(-0.02, 0.10, direction.y);
  vec3 shown = Tone(mix(light, hazeColor, low * hazeMost * 0.8));
  float fog = fogPerMetre > 0.0 ? 1.0 - smoothstep(0.0, 0.45, direction.y) : 0.0;
  // In the midst of thick fog one doesn't see the sky either.
  if (fogStart < 0.0) fog = max(fog, 0.9 * smoothstep(0.5, 0.9, FogAt(100.0)));
  float dither = (Hash(vec3(gl_FragCoord.xy, 3.0)) - 0.5) / 255.0;
  result = vec4(mix(shown, fogColor, fog) + dither, 1.0);
}
#endif
