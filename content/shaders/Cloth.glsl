// Cloth that hangs or flies. u tells how far the wind moves it, as the distance from a flag's pole (0: not at all), v a number
// of each flag's own, or the place along a banner. The vertices' alpha, in fifths, tells what art/props/cloth.py has there.
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 place;
VARYING float shine;  // of what is lit at night

#ifdef VERTEX
const float kPrintsRise = 0.012;  // of the distance: from afar its cloth has fewer folds, and would hide it

void main() {
  float wave = uv.x * 2.9 - seconds * 5.2 + uv.y + position.y * 0.8;
  float gust = sin(uv.x * 0.9 - seconds * 1.3 + uv.y * 2.0);
  float free = sqrt(uv.x);
  vec3 across = LocalNormal();
  vec3 along = cross(across, vec3(0.0, 1.0, 0.0));
  PlaceVertex(across * (sin(wave) * 0.16 + gust * 0.14) * free + vec3(0.0, (gust + cos(wave) * 0.4) * 0.05 * uv.x, 0.0),
              across + along * cos(wave) * 0.6 * free);
  place = vec2(position.x + position.z, position.y);

  int kind = int(color.a * 5.0 + 0.5);  // cloth: 5, or 0 if it shines; print on its front: 4 or 3; on its back: 2 or 1
  shine = kind == 0 || kind == 1 || kind == 3 ? 1.0 : 0.0;
  if (kind > 0 && kind < 5) {
    vec3 toEye = eye - worldPosition;
    float side = kind > 2 ? 1.0 : -1.0;
    gl_Position = WorldToClip(worldPosition + toEye * (side * sign(dot(toEye, worldNormal)) * kPrintsRise));
  }
}
#endif

#ifdef FRAGMENT
#include "include/Noise.glsl"

const float kBrightest = 0.9;
const vec2 kCreasesPerMetre = vec2(7.0, 2.1);  // they run down
const float kCreased = 0.22;

void main() {
  Surface surface = ThisSurface();
  vec3 throughIt = sunColor * (max(-dot(surface.normal, toSun), 0.0) * 0.5);
  float creases = Smooth(place * kCreasesPerMetre + place.yx * 1.3);
  vec3 light = Bleached(surface.color.rgb * (surface.light + throughIt), kBrightest) * (1.0 + kCreased * creases);
  light += surface.color.rgb * (glowShine * shine);
  result = vec4(Shown(surface, light), 1.0);
}
#endif
