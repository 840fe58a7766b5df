// A shot through the panes of a thing, of which no more than two are seen. Include it after Surface.glsl.
#pragma property _Struck 0 0 0 0
#pragma property _StruckAgain 0 0 0 0
#pragma property _Way 0 0 1 0
#pragma option _Struck STRUCK

#if defined(FRAGMENT) && defined(STRUCK)
#include "include/Cracks.glsl"

in vec3 onThing;
uniform vec4 _Struck;       // metres from the thing's origin, along its own axes, and how far the glass has fallen out
uniform vec4 _StruckAgain;  // the latest
uniform vec4 _Way;          // of the shots

const float kOneSide = 0.7;  // metres: it hasn't left through the other window
const float kFaces = 0.3;    // a pane that lies along its way stays whole

// What is left of the pane shines and is white with splits the nearer to the hole.
vec4 BrokenAt(vec4 struck, Surface surface, vec4 glass) {
  vec3 offset = onThing - struck.xyz;
  float along = dot(offset, _Way.xyz);
  vec3 facing = cross(dFdx(onThing), dFdy(onThing));
  if (struck.w == 0.0 || abs(along) > kOneSide || abs(dot(facing, _Way.xyz)) < kFaces * length(facing)) return glass;
  vec3 right = normalize(cross(vec3(0.0, 1.0, 0.0), _Way.xyz));
  vec2 onPane = vec2(dot(offset, right), dot(offset, cross(_Way.xyz, right)));
  Breakage broken = BreakageAt(onPane, struck.w, dot(struck, vec4(3.1, 5.3, 7.7, 9.1)));
  if (broken.intoHole > 0.0) discard;

  float pixel = length(fwidth(onPane)) * 0.7 + 1e-5;
  vec3 light = (surface.light + MirroredSky(surface)) * 0.6 + 0.06;
  // At its edge the glass is crushed to powder.
  float frost = broken.loose * (0.03 + 0.16 * Chance(broken.piece, struck.x)) + 0.45 * smoothstep(0.03, 0.0, -broken.intoHole);
  glass = mix(glass, vec4(Shown(surface, light), 1.0), frost);
  float glint = Glint(broken, surface.normal, surface.toEye, toSun);
  float line = CrackIn(pixel, broken.toCrack) * clamp(0.2 + glint, 0.0, 1.0);
  glass = mix(glass, vec4(Shown(surface, light * (0.5 + glint)), 1.0), line);
  vec4 edge = BrokenEdge(broken.intoHole, pixel, light);
  return mix(glass, vec4(Shown(surface, edge.rgb), 1.0), edge.a);
}

vec4 Broken(Surface surface, vec4 glass) { return BrokenAt(_StruckAgain, surface, BrokenAt(_Struck, surface, glass)); }
#elif defined(FRAGMENT)
vec4 Broken(Surface surface, vec4 glass) { return glass; }
#endif
