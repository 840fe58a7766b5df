// Palms' leaves and firs' boughs. Each is a ribbon folded along its rib, which is cut into leaflets here: `uv` tells the way along the rib,
// from -1 to -2, and from there to the edge.
#pragma gaps
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec2 place;
VARYING vec3 shade;
VARYING vec3 sunshine;

#ifdef VERTEX
#include "include/Wind.glsl"

const float kSway = 0.45;  // of a leaf's tip, in metres
const float kThroughIt = 0.35;  // of the sun's light

void main() {
  place = vec2(-1.0 - uv.x, uv.y);
  vec3 sway = Wind(position) + vec3(0.0, Flutter(position * 0.4).x, 0.0);
  PlaceVertex(sway * (kSway * place.x * place.x), LocalNormal());
  shade = mix(ambientBelow, ambientAbove, 0.75) + dot(lampLight, vec3(0.3, 0.6, 0.1)) * vec3(0.65, 0.9, 0.7);
  sunshine = sunColor * mix(kThroughIt, 1.0, abs(dot(toSun, worldNormal)));
}
#endif

#ifdef FRAGMENT
#include "include/Frond.glsl"

const float kBrightest = 0.76;
const float kBentAside = 2.5;  // metres: who stands under a palm has its leaves out of his eyes

void main() {
  float along = AlongLeaflet(place);
  if (IsBetweenLeaflets(place, fwidth(along)) || distance(eye, worldPosition) < kBentAside) discard;
  Surface surface;
  vec3 light = shade + sunshine * SunShare(inWholeShadow, inFocusShadow);
  surface.shade = sqrt(shade.g / max(light.g, 1e-3));
  KeepLight(normalize(eye - worldPosition), light);
  float fold = abs(fract(along) - 0.5);
  vec3 shown = paint.rgb * light * (0.72 + 0.35 * place.y + 0.5 * fold + 0.3 * fract(floor(along) * 0.618));
  result = vec4(Develop(shown * Eased(shown, kBrightest), worldPosition), Alpha(surface));
}
#endif
