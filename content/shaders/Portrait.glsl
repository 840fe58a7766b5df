// A lead in the menus, lit as on a poster wherever the camera stands: warm light from the upper left, deep shade on the
// other side, and bright edges before a dark ground. "_Key" is the colour of that light and how many metres it reaches,
// "_Edge" that of the edge on the right, and how much of the key comes back from the left.
#pragma property _Key 1.66 1.52 1.36 4
#pragma property _Edge 1.2 2.0 3.1 0.06
#include "include/Person.glsl"

#ifdef FRAGMENT
#ifdef SKINNED
uniform vec4 _Key;
uniform vec4 _Edge;

const float kIntoDusk = 2.0;  // metres
const float kDusk = 0.55;
const vec3 kFill = vec3(0.0, 0.01, 0.05);
const vec3 kFillOfSkin = vec3(0.27, 0.26, 0.30);
const vec3 kWarmEdge = vec3(1.8, 1.3, 1.0);
const float kColdGloss = 0.4;  // leather and hair mirror less of that light than of the key
const vec2 kGlossOfSkin = vec2(0.10, 34.0);
const float kSheen = 0.10;     // even black cloth has a cold edge
const float kOldFaces = 1.5;   // from which foldUv.y on a face has wrinkles

// A direction as the viewer sees it: to the right, up, and towards the eye.
vec3 Seen(vec3 direction, vec3 toEye) {
  vec3 right = normalize(vec3(-toEye.z, 0.0, toEye.x));
  return normalize(right * direction.x + vec3(0.0, direction.y, 0.0) + toEye * direction.z);
}

float Mirrored(vec3 normal, vec3 toLight, vec3 toEye, float narrow) {
  return pow(max(dot(normal, normalize(toLight + toEye)), 1e-3), narrow);
}

// Skin of one tone would be wax. Blood shows in cheeks, nose and ears, and here more, there less.
vec3 Alive(vec3 skin) {
  vec2 fromEyes = vec2(abs(inRest.x), inRest.y - kEyes);
  vec2 fromCheek = (fromEyes - vec2(0.044, -0.036)) / vec2(0.017, 0.013);
  vec2 fromTip = (fromEyes - vec2(0.0, -0.038)) / vec2(0.011, 0.010);
  float mottled = sin(dot(inRest, vec3(310.0, 170.0, 90.0))) + sin(dot(inRest, vec3(-190.0, 330.0, 120.0))) + sin(dot(inRest, vec3(90.0, -210.0, 380.0)));
  float blood = Bump(length(fromCheek)) + 0.8 * Bump(length(fromTip)) + smoothstep(0.074, 0.084, fromEyes.x) + 0.12 * mottled;
  return skin * mix(vec3(1.0), vec3(1.02, 0.74, 0.70), 0.55 * blood);
}

void main() {
  Surface surface = ThisPerson();
  int material = int(foldUv.x);
  bool isSkin = material == 1;
  if (isSkin) surface.color.rgb = Alive(surface.color.rgb);
  vec3 key = _Key.rgb * mix(1.0, kDusk, smoothstep(_Key.w, _Key.w + kIntoDusk, distance(eye, worldPosition)));
  vec3 toKey = Seen(vec3(-0.58, 0.60, 0.58), surface.toEye);
  vec3 toCold = Seen(vec3(0.90, 0.30, -0.45), surface.toEye);
  vec3 toWarm = Seen(vec3(-0.90, 0.25, -0.55), surface.toEye);
  // Gentler folds than in the sun, or raised sleeves would have black stripes. Faces are modelled: of the lines that are
  // painted on others', they keep a hint, and the old a little more.
  float lines = foldUv.y < kOldFaces ? 0.2 : 0.6;
  vec3 normal = normalize(surface.normal + (isSkin ? 1.0 / lines : 1.6) * normalize(worldNormal));
  float valley = isSkin ? mix(1.0, min(relief, 1.0), lines) : texture(_Folds, vec2(fract(foldUv.x), foldUv.y / kHeightOfFolds)).b;

  // Skin lets some light through, so its shade begins late, and red, but for dark skin. Eyes shine out of the shade.
  vec3 soft = isSkin ? mix(vec3(0.30), vec3(0.52, 0.50, 0.49), smoothstep(0.15, 0.5, surface.color.r))
                     : vec3(material == kEye ? 0.9 : 0.16);
  vec3 light = key * max((dot(normal, toKey) + soft) / (1.0 + soft), 0.0);
  light += ((isSkin ? kFillOfSkin : kFill) + _Edge.a * _Key.rgb) * (0.75 + 0.25 * normal.y);
  // In a crease below a raised arm normals stray; but no edge is where the surface itself faces the eye.
  vec3 facet = normalize(cross(dFdx(worldPosition), dFdy(worldPosition)));
  float turnedAway = smoothstep(0.2, 0.7, 1.0 - abs(dot(facet, surface.toEye)));
  float edge = surface.grazing * surface.grazing * surface.grazing * turnedAway;
  vec3 cold = _Edge.rgb * (edge * max(dot(normal, toCold), 0.0));
  light += cold + kWarmEdge * (edge * max(dot(normal, toWarm), 0.0));
  light = surface.color.rgb * light * valley + cold * kSheen;

  if (material > 0) {
    vec2 gloss = kGlosses[material];
    if (material == 2) gloss.x *= kHairGloss;
    if (isSkin) gloss = kGlossOfSkin;
    light += key * (gloss.x * valley * Mirrored(normal, toKey, surface.toEye, gloss.y));
    light += _Edge.rgb * (kColdGloss * gloss.x * valley * Mirrored(normal, toCold, surface.toEye, gloss.y));
  }
  float peak = max(light.r, max(light.g, light.b));
  result = vec4(Shown(surface, light * inversesqrt(1.0 + peak * peak)), 1.0);
}
#else
void main() {
  Surface surface = ThisSurface();
  result = vec4(Shown(surface, surface.color.rgb * surface.light), 1.0);
}
#endif
#endif
