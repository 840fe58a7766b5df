// Splinters of glass. One looks through them; their broken edges are bright, and few at a time flash as they turn the sun
// or a lamp to the eye.
#pragma blend alpha
#pragma twoSided
#pragma leavesDepth
#include "include/Surface.glsl"

#ifdef FRAGMENT
// Along the surface, to where the value grows.
vec3 Uphill(float value) { return dFdx(worldPosition) * dFdx(value) + dFdy(worldPosition) * dFdy(value); }

// How directly an edge has to face the light to shine. Large pieces would else be white outlines; small ones, and those
// that lie on the ground, are glitter.
#ifdef TEXTURED
const float kLeastLit = 0.5;
#else
const float kLeastLit = -0.1;
const float kGlitter = 0.9;
#endif

// Towards the lamps of a town by night, wherever it is.
const vec3 kLamps[3] = vec3[3](vec3(0.62, 0.55, 0.56), vec3(-0.81, 0.48, 0.33), vec3(0.12, 0.60, -0.79));
const vec3 kStreaks = vec3(2.5, 4.5, 3.0);  // radians a metre
const vec3 kGlass = vec3(0.62, 0.98, 0.88);  // as one sees it along the pane, through its edge

// A flash is white, or its rim would have the colour of the moon.
vec3 Pale(vec3 color) { return mix(vec3(dot(color, vec3(0.3, 0.6, 0.1))), color, 0.3); }

void main() {
  float night = clamp(lampStrength, 0.0, 1.0);
  Surface surface = ThisSurface();
#ifdef TEXTURED
  vec2 fromHeart = mainUv * 2.0 - 1.0;
  vec3 outwards = Uphill(dot(fromHeart, fromHeart));
  float nearEdge = length(fromHeart);
  float edge = smoothstep(0.8, 1.0, surface.color.a);
  float bevel = smoothstep(0.6, 0.8, surface.color.a) * (1.0 - edge);
  float whole = min(surface.color.a * 2.0, 1.0);
  if (whole < 0.1) discard;
#else
  float nearEdge = surface.color.a;
  vec3 outwards = Uphill(nearEdge);
  // As thick as a pane, but never thinner than a pixel.
  float rim = max(0.05, 1.3 * fwidth(nearEdge));
  float edge = smoothstep(1.0 - 1.6 * rim, 1.0 - 0.8 * rim, nearEdge);
  float bevel = smoothstep(1.0 - 4.0 * rim, 1.0 - 2.5 * rim, nearEdge) * (1.0 - edge);
  float whole = 1.0;
#endif
  outwards = normalize(outwards + 1e-9);
  vec3 normal = normalize(cross(dFdx(worldPosition), dFdy(worldPosition)));
  if (dot(normal, surface.toEye) < 0.0) normal = -normal;
  surface.normal = normalize(normal + outwards * (nearEdge * 0.40));  // a little curved, so a flash runs over it
  surface.grazing = 1.0 - max(dot(surface.normal, surface.toEye), 0.0);
  vec3 ray = reflect(-surface.toEye, surface.normal);
  // The sun, and the bright sky over the street, which reaches into the shade; by night the lamps.
  float flash = ToThe8th(max(dot(ray, normalize(toSun + vec3(0.0, 0.3, 0.0))), 0.0)) * (1.0 - 0.7 * night);
  for (int lamp = 0; lamp < 3; ++lamp) flash = max(flash, ToThe8th(max(dot(ray, kLamps[lamp]), 0.0)) * night);
#ifndef TEXTURED
  // From near it would be dotted lines.
  float far = smoothstep(0.005, 0.014, length(fwidth(worldPosition)));
  flash = max(flash, far * kGlitter * smoothstep(0.9, 1.0, sin(dot(worldPosition, vec3(61.0, 37.0, 53.0)) + dot(ray, vec3(70.0)))));
#endif
  float gleam = ToThe8th(max(ray.y, 0.0));
  flash *= flash * flash * mix(1.0, flash * flash * flash, night);  // lamps are small
  gleam *= gleam;
  vec3 mirrored = mix(ambientBelow, SkyColor(ray), clamp(ray.y * 3.0 + 0.5, 0.0, 1.0));
  // Houses and bright gaps between them, which run over the piece as it turns.
  float gap = smoothstep(0.35, 0.5, sin(dot(ray, vec3(5.0, 4.0, 4.5)) + dot(worldPosition, kStreaks)));
  mirrored *= 0.55 + 1.7 * gap;
  vec3 day = ambientAbove + lampLight * 0.3 + sunColor * (0.4 * surface.sunShare);
  // It is a solid piece: a mirror at a slant, and else a sheet of faintly green glass.
  float slant = surface.grazing * surface.grazing;
  vec3 sheet = kGlass * (0.04 + day * 0.42);
  // That of a bottle has its colour right through.
  vec3 dye = surface.color.rgb / max(max(surface.color.r, surface.color.g), max(surface.color.b, 0.001));
  float dyed = smoothstep(0.4, 0.8, 1.0 - min(dye.r, min(dye.g, dye.b)));
  vec3 inside = mix(vec3(1.0), (dye + 0.12) * 0.4, dyed);
  vec3 light = surface.color.rgb * (1.0 + dyed) * mix(sheet, mirrored * 1.15 + lampLight * 0.2, 0.2 + 0.4 * gap + 0.4 * slant);
  // Of its edges those shine that face the light. Through the others one looks into green glass.
  float lit = smoothstep(kLeastLit, 1.0, dot(outwards, normalize(toSun + vec3(0.0, 0.6, 0.0))));
  vec3 through = kGlass * kGlass * inside * (day * 0.35 + 0.03);
  light = mix(light, through, max(bevel * 0.7, edge));
  light += edge * lit * inside * (day * 0.9 + 0.2);
  vec3 source = Pale(sunColor) * (surface.sunShare * 6.0 * (1.0 - night)) + vec3(1.0, 0.93, 0.8) * (0.9 + 0.5 * night);
  light += source * flash + (Pale(skyTop + skyHorizon) + 0.15) * gleam;
  float shine = min(flash * 1.4 + gleam, 1.0);
  float there = mix(0.14 + 0.42 * gap + 0.45 * slant + 0.15 * bevel, 0.55 + 0.3 * lit, edge);
  there = mix(there, 0.85, dyed);
  result = vec4(Shown(surface, light), mix(there, 0.9, shine) * whole);
}
#endif
