// The common part of smoke and of the fire in it. Instead of colours the picture holds which way the puff faces, to its
// right (red) and up (green), and how open to the light it lies (blue). Puffs fill the screen in many layers, so all that
// is dear happens at the corners: a puff's colours in the shade and in full light, and where in its picture that comes
// from.
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec4 inShade;
VARYING vec3 inLight;
VARYING vec3 toLight;  // right, up and out of the picture
VARYING float thinning;  // a metre, towards what is solid

#ifdef VERTEX
#include "include/Air.glsl"
#include "include/Shadow.glsl"

const float kSunOnSoot = 2.0;
const float kBrightest = 1.1;  // or dust in the evening sun would be yellow
const float kTinted = 0.4;  // by lamps: grey smoke stays grey among fireworks
const float kLampsInShade = 0.45;  // or by night a cloud would be flat
const float kSoftness = 0.7;  // by half the puff's width
const vec3 kTownGlow = vec3(0.045, 0.036, 0.032);  // by night, or smoke would be a hole in the picture

void PlacePuff(vec3 smoke) {
  // It scatters the light of flames and lamps, from wherever that comes.
  PlaceVertex(vec3(0.0), vec3(0.0, -1.0, 0.0));
  lampLight += LightOfLamps(worldPosition, vec3(0.0, 1.0, 0.0)) + kTownGlow * lampStrength;
  lampLight = mix(vec3(dot(lampLight, vec3(0.35, 0.5, 0.15))), lampLight, kTinted);
  float sunShare = SunShare(inWholeShadow, inFocusShadow);
  vec3 sun = sunColor * sunShare;
  vec3 shade = ambientAbove * 0.25 + ambientBelow * 0.5 + lampLight * kLampsInShade;
  inShade = vec4(Develop(Bleached(smoke * shade, kBrightest), worldPosition), paint.a);
  // Light wanders about in pale dust, until hardly a side of it is dark. Soot keeps it where the sun strikes.
  float pale = smoothstep(0.1, 0.6, smoke.g);
  vec3 light = shade + lampLight * (1.0 - kLampsInShade) + ambientAbove * 0.6 + sun * mix(kSunOnSoot, 1.3, pale);
  inLight = Develop(Bleached(smoke * light, kBrightest), worldPosition);
  inShade.rgb = mix(inShade.rgb, inLight, 0.3 * pale);

  thinning = 1.0 / (kSoftness * length(normal));
  vec3 pictureRight = normalize(normal);
  vec3 toEye = normalize(eye - worldPosition);
  vec3 brightest = normalize(toSun * sun.g + vec3(0.0, ambientAbove.g * 0.6 + 0.01, 0.0));
  toLight = vec3(dot(brightest, pictureRight), dot(brightest, cross(pictureRight, toEye)), dot(brightest, toEye));
}
#endif

#ifdef FRAGMENT
uniform highp sampler2D depthsOfSolids;

// How much of it is left where it meets something solid, which would else cut it off along an edge.
float LeftAtSolids() {
  if (nearestDepth == 0.0) return 1.0;
  float metres = 1.0 / (nearestDepth + depthChange * texelFetch(depthsOfSolids, ivec2(gl_FragCoord.xy), 0).r);
  return clamp((metres - 1.0 / gl_FragCoord.w) * thinning, 0.0, 1.0);
}

// Without a graphics card it is dear to find out which copy of a picture is as fine as the screen.
vec4 Painted(vec2 place, float copy) {
#ifdef SOFT_SHADOWS
  return texture(_MainTex, place);
#else
  return textureLod(_MainTex, place, copy);
#endif
}

vec4 PuffAt(vec2 place) {
  vec4 puff = vec4(0.5, 0.5, 1.0, 1.0);
#ifdef TEXTURED
  puff = Painted(place, 1.0);
  puff.rgb /= max(puff.a, 1e-3);
#endif
  return puff;
}

vec3 SmokeColor(vec4 puff) {
  vec2 aside = puff.rg * 2.0 - 1.0;
  float faced = dot(aside, toLight.xy) + toLight.z * (1.0 - dot(aside, aside) * 0.5);
  // Light comes through where it is thin.
  float lit = clamp(0.32 + 0.72 * faced + (1.0 - puff.a) * max(-toLight.z, 0.0), 0.0, 1.0) * puff.b;
  return mix(inShade.rgb, inLight, lit);
}

// What glows, from dark red to nearly white.
vec3 Glow(float heat) {
  return vec3(smoothstep(0.0, 0.7, heat), smoothstep(0.05, 1.1, heat) * 0.94, smoothstep(0.55, 1.5, heat) * 0.85);
}
#endif
