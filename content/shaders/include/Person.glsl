// People's clothes: the whole vertex stage in place of Surface's, and the folds in the cloth. Include it instead of
// Surface.glsl.
#pragma texture _Folds
#pragma property _SideColor 0 0 0 0
#pragma property _Shock 0
#pragma property _Wound 0 0 0 0
#pragma property _Shot 0 0 1 0
#ifdef SKINNED
#define OWN_VERTEX_STAGE
#endif
#include "include/Surface.glsl"

#ifdef SKINNED
VARYING vec2 foldUv;  // across, its whole part tells the material: 0 cloth, 1 skin, 2 silk and hair, 3 leather, 4 metal
VARYING vec3 inRest;  // where skin and cloth lie while the arms hang: metres, y up, facing z

const float kLips = 1.5956;  // how high the mouth is, in rest
const float kEyes = 1.6745;
const float kStill = 0.010;  // foldUv.y of eyeballs and glasses

#ifdef VERTEX
uniform float _Shock;  // 0 calm, 1 with a dropped jaw, wide eyes and raised brows

// How far a face that is shocked differs here from the calm one.
vec3 Grimace() {
  if (abs(uv.y - kStill) < 0.001) return vec3(0.0);
  float inFace = smoothstep(0.04, 0.08, position.z) * step(1.515, position.y);
  float corners = min(position.x * position.x / 0.0006, 1.0) * smoothstep(kLips - 0.02, kLips, position.y);
  float jaw = smoothstep(kLips + 0.0005, kLips - 0.0005, position.y) * (1.0 - corners);
  float above = position.y - kEyes;
  float upperLids = smoothstep(0.0, 0.006, above);
  float lowerLids = smoothstep(0.0, -0.005, above) * smoothstep(-0.03, -0.01, above);
  float brows = smoothstep(0.008, 0.020, above);
  float up = (0.0042 * upperLids + 0.0058 * brows) * smoothstep(0.066, 0.032, above) - 0.0018 * lowerLids;
  return vec3(0.0, up - 0.017 * jaw, -0.004 * jaw) * (inFace * _Shock);
}

void main() {
  PlaceVertex(vec4(Grimace(), 0.0) * Placement(), LocalNormal());
  inRest = position;
  foldUv = uv;
}
#else

uniform sampler2D _Folds;  // red and green: how the cloth slopes, along the picture's sides; blue: how much light is left
uniform vec4 _SideColor;
uniform float _Shock;

uniform vec4 _Wound;  // where a bullet struck, in rest, and how far the blood has spread
uniform vec4 _Shot;   // the way that it took through the body

const vec3 kLuminance = vec3(0.3, 0.6, 0.1);

vec3 Bloodied(vec3 color) {
  // Where it went in, or out on the other side.
  vec3 offset = inRest - _Wound.xyz;
  float along = dot(offset, _Shot.xyz);
  if (along > 0.1) offset -= _Shot.xyz * clamp(along, 0.15, 0.35);
  float ragged = sin(inRest.x * 83.0 + 2.0 * sin(inRest.y * 61.0)) + sin(inRest.y * 97.0 + inRest.z * 71.0) +
                 sin(inRest.x * 290.0 + 3.0 * sin(inRest.y * 210.0));
  // It runs down.
  float reach = length(offset * vec3(1.0, offset.y < 0.0 ? 0.65 : 1.0, 1.0)) / _Wound.w + 0.05 * ragged;
  vec3 blood = mix(vec3(0.08, 0.002, 0.003), vec3(0.16, 0.005, 0.008), smoothstep(0.3, 0.9, reach));
  color = mix(color, blood, 0.94 * (1.0 - smoothstep(0.75, 1.0, reach)));
  return mix(vec3(0.006, 0.001, 0.001), color, smoothstep(0.007, 0.011, length(offset)));
}

// How deeply the colour of his side dyes one here: hat and top in full, trousers and kit hardly, but never skin, hair,
// hands and shoes.
float Dye() {
  int material = int(foldUv.x);
  bool isHis = material == 1 || (material == 2 && inRest.y > 1.46);
  if (inRest.y < 0.1 || abs(inRest.x) > 0.52 || isHis) return 0.0;
  bool isKit = material > 2 || (material == 0 && foldUv.y > 1.0);  // straps, packs and buckles; vests
  return isKit ? 0.1 : mix(0.08, 1.0, smoothstep(0.86, 0.93, inRest.y));
}
#endif
#endif

#ifdef FRAGMENT
#ifdef SKINNED
const float kSteepest = 1.6;
const float kHeightOfFolds = 1.5;  // in the picture's widths, in which foldUv counts
const float kBrightest = 0.85;
const float kFaded = 0.12;  // no dye is pure

// How much of the sun each material mirrors, and how narrowly.
const vec2 kGlosses[5] = vec2[](vec2(0.0, 8.0), vec2(0.05, 16.0), vec2(0.13, 20.0), vec2(0.30, 50.0), vec2(0.9, 80.0));
const float kHairGloss = 0.3;  // of silk's: dark hair would have blond strands in a low sun

// Hair and feathers have no inside.
bool IsThin() {
  bool endsInStrands = foldUv.y > 1.0 && foldUv.y < 1.13 && fract(foldUv.x) > 0.5;
  return endsInStrands || (int(foldUv.x) == 2 && inRest.y > 1.46);
}

float relief;  // how much brighter or darker the folds are here

// Leans the normal along the slopes of the folds.
vec3 Folded(vec3 normal, vec3 stepRight, vec3 stepUp, vec2 slopes) {
  vec2 right = dFdx(foldUv);
  vec2 up = dFdy(foldUv);
  vec3 across = stepRight * up.y - stepUp * right.y;
  vec3 along = stepUp * right.x - stepRight * up.x;
  float turned = sign(right.x * up.y - right.y * up.x);
  across *= turned * inversesqrt(max(dot(across, across), 1e-20));
  along *= turned * inversesqrt(max(dot(along, along), 1e-20));
  return normalize(normal - across * slopes.x - along * slopes.y);
}
#endif

Surface ThisPerson() {
#ifdef SKINNED
  Surface surface = UnlitSurface();
  vec3 stepRight = dFdx(worldPosition);
  vec3 stepUp = dFdy(worldPosition);
  // A raised arm stretches what lay folded below it, and the normals of that fold look away from whoever sees it.
  vec3 facet = normalize(cross(stepRight, stepUp));
  facet *= sign(dot(facet, surface.toEye));
  float astray = 1.0 - smoothstep(-0.3, 0.0, dot(surface.normal, surface.toEye));
  surface.normal = normalize(mix(surface.normal, facet, astray));

  // Black cloth is a dark grey with folds, or it would be a hole in the picture.
  float black = foldUv.x < 1.0 ? 1.0 - smoothstep(0.01, 0.06, dot(surface.color.rgb, kLuminance)) : 0.0;
  surface.color.rgb *= 1.0 + 1.2 * black;

  vec4 folds = texture(_Folds, vec2(fract(foldUv.x), foldUv.y / kHeightOfFolds));
  folds.rgb /= max(folds.a, 0.1);

  LightUp(surface);

  // Where little light comes out of it, skin is red.
  if (int(foldUv.x) == 1) surface.color.rgb *= pow(vec3(folds.b), vec3(-0.25, 0.15, 0.25));
  vec3 folded = Folded(surface.normal, stepRight, stepUp, (folds.rg - 0.5) * (2.0 * kSteepest));
  if (folds.a < 0.5) discard;  // between the strands at the edge of hair

  // Where the sun doesn't reach, a softer light from its side of the picture models people and their folds.
  vec3 sunSide = toSun - surface.toEye * dot(toSun, surface.toEye);
  vec3 toSoftLight = normalize(sunSide + surface.toEye * 0.7 + vec3(0.0, 0.5, 0.0));
  float inSun = smoothstep(0.0, 0.4, max(dot(surface.normal, toSun), 0.0) * surface.sunShare);
  surface.light *= mix(0.6 + 0.75 * max(dot(surface.normal, toSoftLight), 0.0), 1.0, inSun);
  float slope = dot(folded - surface.normal, normalize(mix(toSoftLight, toSun, inSun)));
  relief = folds.b * clamp(1.0 + slope * mix(2.0, 1.0, inSun) * (1.0 + black), 0.4, 1.6 + 0.8 * black);
  float valley = max(1.0 - relief, 0.0);
  relief += valley - valley / (1.0 + 1.3 * valley);  // many that lie close together would be a black smear
  surface.normal = folded;

  // Into the open mouth no light falls.
  vec2 fromMouth = (inRest.xy - vec2(0.0, kLips)) / vec2(0.0235, 0.0011);
  if (_Shock > 0.0 && int(foldUv.x) == 1 && inRest.z > 0.05 && max(abs(fromMouth.x), abs(fromMouth.y)) < _Shock) {
    surface.color.rgb = vec3(0.035, 0.006, 0.006);
  }

  // One who is on a side wears its colour. Light laid over him would only make him pale.
  float dye = Dye();
  vec3 dyed = ToLinear(_SideColor.rgb) * (0.05 + 1.1 * pow(dot(surface.color.rgb, kLuminance), 0.6));
  surface.color.rgb = mix(surface.color.rgb, dyed, dye * _SideColor.a);
  if (_Wound.w > 0.0) surface.color.rgb = Bloodied(surface.color.rgb);
  return surface;
#else
  return ThisSurface();
#endif
}

#ifdef SKINNED
// The light that a person sends back: `light` of his own colour, never so much that a white shirt loses its folds or a
// yellow dress its hue, and what his material mirrors.
vec3 Worn(Surface surface, vec3 light) {
  // The sky on their outline lifts people off the street.
  light += (surface.color.rgb + 0.08) * (ambientAbove * 0.7 + 0.08) * (surface.grazing * surface.grazing * surface.grazing);
  light = mix(light, vec3(dot(light, kLuminance)), kFaded);
  float peak = max(light.r, max(light.g, light.b)) / kBrightest;
  vec2 gloss = kGlosses[int(foldUv.x)];
  if (int(foldUv.x) == 2) gloss.x *= mix(1.0, kHairGloss, smoothstep(1.3, 1.46, inRest.y));
  vec3 halfway = normalize(surface.toEye + toSun);
  vec3 mirrored = sunColor * (pow(max(dot(surface.normal, halfway), 1e-3), gloss.y) * surface.sunShare) +
                  ambientAbove * (0.3 * surface.grazing * surface.grazing * max(surface.normal.y + 0.3, 0.0));
  return light * (relief * inversesqrt(1.0 + peak * peak)) + mirrored * gloss.x;
}
#endif
#endif
