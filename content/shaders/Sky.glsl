#include "include/View.glsl"
#include "include/Picture.glsl"

#ifdef FRAGMENT
#include "include/Air.glsl"
#include "include/Noise.glsl"

uniform vec3 toMiddle;
uniform vec3 toRightEdge;
uniform vec3 toTopEdge;
uniform float windSeconds;

const float kStarCells = 190.0;
const vec2 kWind = vec2(0.006, 0.002);

float Starlight(vec3 direction, float pixel) {
  vec3 cell = floor(direction * kStarCells);
  vec3 place = normalize(cell + 0.5);
  float size = min(pixel * 1.4 + 0.0002, 0.4 / kStarCells);
  float spot = 1.0 - smoothstep(0.0, size, distance(direction, place));
  return step(0.988, Hash(cell)) * Hash(cell + 19.0) * spot * smoothstep(0.04, 0.35, direction.y) * 1.6;
}

// Thin, high veils that drift behind the district's own clouds.
float Veil(vec3 direction) {
  vec2 place = direction.xz / (max(direction.y, 0.0) + 0.12) * vec2(0.55, 1.3) + kWind * windSeconds;
  float broad = Noise(place);
  float density = broad * 0.55 + Noise(place * 2.7 + broad) * 0.3 + Noise(place * 7.1 + broad * 3.0) * 0.15;
  return smoothstep(0.47, 0.66, density) * smoothstep(0.03, 0.2, direction.y);
}

void main() {
  vec2 fromMiddle = uv * 2.0 - 1.0;
  vec3 direction = normalize(toMiddle + toRightEdge * fromMiddle.x + toTopEdge * fromMiddle.y);
  float pixel = length(dFdy(direction));

  vec3 light = SkyColor(direction) + stars * Starlight(direction, pixel);
  light += sunColor * 4.0 * (1.0 - smoothstep(sunRadius - pixel, sunRadius + pixel, distance(direction, toSun)));
  vec3 cloud = skyHorizon * 0.6 + sunColor * 0.34 + sunGlow * pow(max(dot(direction, toSun), 1e-5), 4.0) * 0.5;
  light = mix(light, cloud, Veil(direction) * 0.85);

  float low = 1.0 - smoothstep(-0.02, 0.10, direction.y);
  vec3 shown = Tone(mix(light, hazeColor, low * hazeMost * 0.8));
  float fog = fogPerMetre > 0.0 ? 1.0 - smoothstep(0.0, 0.45, direction.y) : 0.0;
  float dither = (Hash(vec3(gl_FragCoord.xy, 3.0)) - 0.5) / 255.0;
  result = vec4(mix(shown, fogColor, fog) + dither, 1.0);
}
#endif
