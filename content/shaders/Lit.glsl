#pragma hard
#pragma property _Afloat 0
#pragma option _Wrecked WRECKED
#pragma option _Afloat AFLOAT
#define SNOW_LIES
#include "include/Person.glsl"

#ifdef FRAGMENT
#ifndef SKINNED
#include "include/Noise.glsl"

const float kBrightest = 0.9;

in vec3 onThing;
#ifdef AFLOAT
uniform float _SeaLevel;
#endif

// By how much the paint is lighter or darker here. Decks, hulls and crates would else be flat slabs of one colour: they
// have stains, scuffs, and on their sides the streaks of rain.
float Wear(Surface surface) {
  // As a corner of a room is drawn, or on walls all of it would slant.
  vec2 place = onThing.x * vec2(1.0, 0.0) + onThing.y * vec2(-0.5, 0.87) - onThing.z * vec2(0.5, 0.87);
#ifndef SOFT_SHADOWS
  return 1.0 + 0.25 * Smooth(place * 1.7);  // all that the lowest quality can afford
#else
  vec3 pixel = fwidth(onThing);
  float coarse = max(pixel.x, max(pixel.y, pixel.z));
  float stains = Smooth(place * 0.9) + Smooth(place * 2.7 + 5.0) * clamp(1.5 - coarse * 5.0, 0.0, 1.0);
  // Not on what is held before the eye.
  float scuffs = Smooth(place * 27.0) * clamp(1.5 - coarse * 40.0, 0.0, 1.0) * smoothstep(0.0008, 0.002, coarse);
  float streaks = Smooth(vec2((onThing.x + onThing.z) * 8.0, onThing.y * 0.6)) * clamp(1.5 - coarse * 12.0, 0.0, 1.0);
  float fromTheFront = 1.0 - smoothstep(0.5, 0.9, surface.grazing);  // or they would be drawn out
  return 1.0 + (0.2 * stains + 0.16 * scuffs + 0.16 * streaks * (1.0 - abs(surface.normal.y))) * fromTheFront;
#endif
}

#ifdef WRECKED
// Fire has left soot, rust and ash, and little of the paint. Where it burnt longest the plates have holes, whose edges
// still glow, and cracks run from there.
vec3 Burnt(Surface surface) {
  const vec3 kSoot = vec3(0.012, 0.011, 0.011);
  const vec3 kRust = vec3(0.060, 0.026, 0.013);
  const vec3 kAsh = vec3(0.10, 0.095, 0.09);
  const float kHole = 0.31;
  float blisters = Solid(onThing * 9.0);
  float grain = Solid(onThing * 27.0);
  float patches = Solid(onThing * 3.1);
#ifdef SOFT_SHADOWS
  float rust = Solid(onThing * 1.7 + 7.0);
  float ash = Solid(onThing * 1.9 + 11.0);
  float crack = Solid(onThing * 5.3 + 2.0);
#else  // each is dear
  float rust = -patches;
  float ash = patches;
  float crack = patches + 0.3 * grain;
#endif
  float heat = Solid(onThing * 1.15 + 3.0) + 0.5 * patches + 0.2 * blisters;
  float left = smoothstep(-0.2, -0.36, heat + 0.3 * grain);
  vec3 plate = mix(kSoot, kRust, smoothstep(-0.1, 0.45, rust + 0.35 * blisters + 0.2 * grain));
  plate = mix(plate, kAsh, 0.6 * smoothstep(0.0, 0.5, ash + 0.5 * grain) * clamp(surface.normal.y + 0.3, 0.0, 1.0));
  plate = mix(plate, surface.color.rgb, 0.6 * left) * (1.0 + 0.8 * grain);

  float inHole = smoothstep(kHole, kHole + 0.012, heat);
  float toEdge = abs(heat - kHole);
  float flicker = 0.75 + 0.25 * sin(seconds * 3.1 + 7.0 * blisters + onThing.z * 3.0);
  float edge = smoothstep(0.035, 0.0, toEdge) * flicker;
  float cracks = smoothstep(0.035, 0.0, abs(crack + 0.35 * blisters)) * smoothstep(0.17, 0.02, toEdge) * flicker;
  float glow = max(edge, 0.7 * cracks * (1.0 - inHole));
  vec3 embers = vec3(0.9, 0.13, 0.015) * glow + vec3(0.9, 0.55, 0.15) * pow(glow, 5.0) + vec3(0.10, 0.012, 0.002) * smoothstep(0.12, 0.0, toEdge);
  return plate * surface.light * (1.0 - 0.9 * inHole) + embers;
}
#endif
#endif
const vec3 kFill = vec3(0.72, 0.66, 0.56);
const vec3 kRim = vec3(1.0, 0.92, 0.8);
const float kRimNearby = 0.7;

void main() {
  Surface surface = ThisPerson();
#ifdef SKINNED
  float lack = clamp(1.15 - dot(surface.light, kLuminance), 0.25, 1.0);
  float gloom = clamp(1.1 - dot(ambientAbove, kLuminance) * 1.7, 0.25, 1.0);
  // Close to a lamp in the dark, white clothes would lose their folds.
  surface.light /= 1.0 + max(surface.light.g - 0.4, 0.0) * (gloom - 0.25) * (1.2 + 2.0 * surface.grazing);
#endif
  vec3 light = surface.color.rgb * surface.light;
#ifdef SKINNED
  // From afar people are lit as on a stage: a fill from the front for what light they lack, and a broad rim, the
  // stronger the darker the sky. A scope brings them near again, and leaves a fine rim. Who is really near, at home or in
  // a film, keeps most of it.
  float metres = distance(eye, worldPosition);
  float afar = smoothstep(4.0, 14.0, metres);
  float magnification = length(vec3(aroundEyeToClip[0].y, aroundEyeToClip[1].y, aroundEyeToClip[2].y));
  float tiny = 1.0 - smoothstep(0.06, 0.22, magnification / metres);
  float edge = smoothstep(0.60 - 0.24 * tiny, 0.96 - 0.24 * tiny, surface.grazing) * (0.7 + 0.3 * dot(surface.normal, toSun));
  light += surface.color.rgb * kFill * (afar * lack * (1.0 - 0.35 * gloom) * (1.0 - surface.grazing * 0.6));
  if (foldUv.x < 1.0) relief = max(1.0 + (relief - 1.0) * (1.0 + 0.3 * afar * (1.0 - _SideColor.a)), 0.5);  // or that fill would drown them
  vec3 rim = kRim;
#ifdef DYED
  // Paler than his clothes, or he would be lost before a thing of his colour.
  rim = mix(kRim, ToLinear(_SideColor.rgb) * 2.2, 0.6 * dye * _SideColor.a * (1.0 - 0.3 * gloom * gloom));
#endif
  light += (surface.color.rgb * 0.4 + 0.07 + 0.13 * tiny) * rim * (max(afar, kRimNearby) * gloom * edge);
#ifdef DYED
  // One has to find a rival before he fires. So what is dark on him, or lies in a dim room, glows as long as he is
  // small in the picture, and what is of his side's colour does so in that. A close-up keeps his folds.
  float hidden = smoothstep(0.30, 0.06, dot(light, kLuminance)) * smoothstep(0.55, 0.25, magnification / metres);
  light += (surface.color.rgb * 1.5 + ToLinear(_SideColor.rgb) * (0.25 * dye)) * (_SideColor.a * hidden * (0.5 + 0.7 * tiny));
#endif
  light = Worn(surface, light);
#ifdef PALLID
  // He has a light of his own, mostly on his skin and along his outline.
  const vec3 kGhastly = vec3(0.30, 0.62, 0.16);
  light += kGhastly * (_Pallor * (int(foldUv.x) == 1 ? 0.4 : 0.12 * edge));
#endif
#else
  light = Bleached(light, kBrightest) * Wear(surface);
#ifdef WRECKED
  light = Burnt(surface);
#endif
  // What floats is dark where the water wets it.
  light *= 0.45 + 0.55 * smoothstep(0.08, 0.28, worldPosition.y - mirrorLevel);
#ifdef AFLOAT
  float below = max(_SeaLevel - worldPosition.y, 0.0);
  vec3 own = 1.7 * light * kDyedByWater;
  vec3 seen = mix(kSea * (ambientAbove + 0.35 * sunColor + 0.5 * lampLight), own, 0.9 / (1.0 + below * (kMurky.x + kMurky.y * below)));
  light = mix(light, seen, smoothstep(0.0, 0.005, below));
#endif
#endif
#ifdef AFLOAT
  gl_FragDepth = DepthAfloat();
#endif
  result = vec4(Shown(surface, light), Alpha(surface));
}
#endif
