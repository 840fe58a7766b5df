// The common part of all lit shaders: the whole vertex stage, and light for the fragment stage.
#include "include/View.glsl"

#pragma lit
#pragma property _Color 1 1 1 1
#pragma texture _MainTex
#pragma property _Value 1
#pragma property _Wrecked 0
#pragma property _AddColor 0 0 0 0
#pragma property _AddValue 0
#pragma property _FresnerColor 0 0 0 0

#ifdef VERTEX
#define VARYING out
#else
#define VARYING in
#endif

VARYING vec3 worldPosition;
VARYING vec3 worldNormal;
VARYING vec4 paint;
VARYING vec3 lampLight;
VARYING vec3 inWholeShadow;
VARYING vec3 inFocusShadow;
#ifdef TEXTURED
VARYING vec2 mainUv;
#endif

#include "include/Afloat.glsl"

// How much of the paint the snow hides. It lies on whatever faces up.
float LyingSnow() { return snow * smoothstep(0.45, 0.75, worldNormal.y); }

// Things take their lamps at their corners. A file for large surfaces defines `LAMPS_IN_PIXELS`, or a pool of light
// between two corners would be lost. The lowest quality can't afford that.
#ifndef SOFT_SHADOWS
#undef LAMPS_IN_PIXELS
#endif
#include "include/Lamps.glsl"

#ifdef VERTEX
#include "include/Placement.glsl"

uniform vec4 _Color;
uniform vec4 _MainTexPlacement;
uniform float _Value;

// The vertex may have swayed away from where its mesh has it. It takes shadows there all the same, since it casts its own
// from there.
void PlaceVertex(vec3 sway, vec3 facing) {
  mat3x4 placement = Placement();
  worldPosition = vec4(position, 1.0) * placement;
  worldNormal = normalize(vec4(facing, 0.0) * placement);
  paint = LinearColor() * vec4(pow(_Color.rgb, vec3(2.2)) * _Value, _Color.a);
  lampLight = bakedLight.rgb * (4.0 * lampStrength);
#ifndef LAMPS_IN_PIXELS
  lampLight += LightOfLamps(worldPosition, worldNormal);
#endif
  // Looked up a little above the surface, so that it doesn't shade itself.
  inWholeShadow = (worldToWholeShadow * vec4(worldPosition + worldNormal * wholeTexelMetres * 1.5, 1.0)).xyz;
  inFocusShadow = (worldToFocusShadow * vec4(worldPosition + worldNormal * focusTexelMetres * 1.5, 1.0)).xyz;
#ifdef TEXTURED
  mainUv = uv * _MainTexPlacement.xy + _MainTexPlacement.zw;
#endif
  worldPosition += sway;
  gl_Position = WorldToClip(worldPosition);
}

const vec3 kSnow = vec3(0.74, 0.80, 0.90);

#ifndef OWN_VERTEX_STAGE
out vec3 onThing;        // in metres from its origin, along its own axes
uniform float _Wrecked;  // how deep its dents are, in metres
#ifdef AFLOAT
uniform float _SeaLevel;
#endif

// Alike wherever two plates meet, so that none gapes.
vec3 Dent() {
  vec3 wave = sin(position.yzx * vec3(5.3, 2.9, 4.1) + position.zxy * vec3(2.3, 3.7, 1.9) + vec3(0.6, 2.1, 4.0));
  return wave * (_Wrecked * smoothstep(-0.2, 0.8, position.y));
}

void main() {
  vec3 dent = _Wrecked > 0.0 ? Dent() : vec3(0.0);
  mat3x4 placement = Placement();
  PlaceVertex(vec4(dent, 0.0) * placement, LocalNormal() + 4.0 * dent);
  onThing = position * vec3(length(vec3(placement[0].x, placement[1].x, placement[2].x)),
                            length(vec3(placement[0].y, placement[1].y, placement[2].y)),
                            length(vec3(placement[0].z, placement[1].z, placement[2].z)));
#ifdef SNOW_LIES
  // Not on what is held before the eye.
  paint.rgb = mix(paint.rgb, kSnow, LyingSnow() * smoothstep(2.0, 4.0, distance(eye, worldPosition)));
#endif
#ifdef AFLOAT
  PlaceAfloat(_SeaLevel);
#endif
}
#endif
#endif

#ifdef FRAGMENT
#include "include/Air.glsl"
#include "include/Shadow.glsl"

uniform sampler2D _MainTex;
uniform vec4 _AddColor;
uniform float _AddValue;
uniform vec4 _FresnerColor;

layout(location = 0) out vec4 result;
#ifndef SKINNED
layout(location = 1) out vec4 kept;  // only by a picture that is kept, which has no people: see `kMostKeptLight`
#endif

struct Surface {
  vec4 color;  // linear, straight alpha
  vec3 normal;
  vec3 toEye;
  float sunShare;
  vec3 light;
  float shade;    // the share of the colour on the screen that is left without the sun
  float grazing;  // 0 seen from the front, 1 at the silhouette
};

Surface UnlitSurface() {
  Surface surface;
  surface.color = paint;
#ifdef TEXTURED
  vec4 texel = texture(_MainTex, mainUv);
  surface.color *= vec4(ToLinear(texel.rgb / max(texel.a, 1e-3)), texel.a);
#endif
  surface.toEye = normalize(eye - worldPosition);
  surface.normal = normalize(gl_FrontFacing ? worldNormal : -worldNormal);
  return surface;
}

// Whoever doesn't call `LightUp` has to, or lamps would light it at random in a picture that is kept.
void KeepLight(vec3 facing, vec3 light) {
#ifndef SKINNED
  kept = vec4(facing * 0.5 + 0.5, sqrt(light.g / kMostKeptLight));
#endif
}

void LightUp(inout Surface surface) {
  surface.grazing = 1.0 - clamp(dot(surface.normal, surface.toEye), 0.0, 1.0);
  surface.sunShare = SunShare(inWholeShadow, inFocusShadow);
  vec3 ambient = mix(ambientBelow, ambientAbove, surface.normal.y * 0.5 + 0.5);
  vec3 ofLamps = lampLight;
#ifdef LAMPS_IN_PIXELS
  ofLamps += LightOfLamps(worldPosition, surface.normal);
#endif
  // Or snow under yellow lamps would be sand.
  if (snow > 0.0) ofLamps = mix(ofLamps, dot(ofLamps, vec3(0.3, 0.6, 0.1)) * vec3(1.0, 0.97, 0.92), 0.75 * LyingSnow());
  // Lamps drown the moon's shadows.
  surface.sunShare = mix(surface.sunShare, 1.0, clamp(ofLamps.g * 5.0, 0.0, 0.9) * min(stars, 1.0));
  vec3 inShade = ambient + ofLamps;
  surface.light = inShade + sunColor * (max(dot(surface.normal, toSun), 0.0) * surface.sunShare);
  surface.shade = sqrt(inShade.g / max(surface.light.g, 1e-3));
  KeepLight(surface.normal, surface.light);
}

Surface ThisSurface() {
  Surface surface = UnlitSurface();
  LightUp(surface);
  return surface;
}

// The share of light that a pane mirrors.
float Mirroring(Surface surface) {
  float squared = surface.grazing * surface.grazing;
  return 0.10 + 0.90 * squared * squared;
}

vec3 MirroredSky(Surface surface) {
  vec3 ray = reflect(-surface.toEye, surface.normal);
  ray = normalize(vec3(ray.x, abs(ray.y) * 0.9 + 0.02, ray.z));
  return SkyColor(ray) + sunColor * (surface.sunShare * pow(max(dot(ray, toSun), 1e-5), 400.0) * 3.0);
}

// Of something solid.
float Alpha(Surface surface) { return mix(1.0, mix(kLeastAlpha, 1.0, surface.shade), keepsShade); }

// The colour on the screen, with the highlights that the game lays over things.
vec3 Shown(Surface surface, vec3 light) {
  vec3 rim = _FresnerColor.rgb * (surface.grazing * (0.4 + surface.grazing));
  return Develop(light, worldPosition) + _AddColor.rgb * (_AddValue * (0.6 + 0.6 * surface.grazing)) + rim;
}
#endif
