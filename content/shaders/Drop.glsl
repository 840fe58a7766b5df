// Drops and threads of a liquid: deep in colour, brighter where light has come through them, and with a faint glint. The
// faster one flies, the longer it is drawn, and the more of it is a tail.
#pragma blend alpha
#pragma twoSided
#pragma leavesDepth
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec3 shade;
VARYING vec3 glow;
VARYING vec3 glint;
VARYING vec3 toLight;  // right, up and out of the picture

#ifdef VERTEX
#include "include/Air.glsl"
#include "include/Shadow.glsl"

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  vec3 sun = sunColor * SunShare(inWholeShadow, inFocusShadow);
  vec3 day = (ambientAbove + ambientBelow) * 0.5 + lampLight;
  shade = Develop(paint.rgb * day * 0.6, worldPosition);
  glow = Develop(paint.rgb * (day * 1.3 + sun * 0.8), worldPosition);
  glint = Develop(vec3(0.5) + day + sun, worldPosition);

  vec3 pictureRight = normalize(normal);
  vec3 toEye = normalize(eye - worldPosition);
  vec3 brightest = normalize(toSun + vec3(0.0, 0.8, 0.0));
  toLight = vec3(dot(brightest, pictureRight), dot(brightest, cross(pictureRight, toEye)), abs(dot(brightest, toEye)));
}
#endif

#ifdef FRAGMENT
const float kThinnestTail = 0.15;
const float kGlint = 0.3;

void main() {
  vec2 aside = mainUv * 2.0 - 1.0;
  float slimness = length(vec2(dFdx(mainUv.x), dFdy(mainUv.x))) / max(length(vec2(dFdx(mainUv.y), dFdy(mainUv.y))), 1e-5);
  float tail = smoothstep(1.2, 3.0, slimness) * smoothstep(-0.7, 1.0, aside.y);
  aside.x /= mix(1.0, kThinnestTail, tail);
  float off = dot(aside, aside);
  vec3 bulge = vec3(aside, sqrt(max(1.0 - off, 0.0)));
  float through = smoothstep(-0.2, 0.9, -dot(aside, toLight.xy)) * bulge.z;
  float mirrored = kGlint * smoothstep(0.90, 0.99, dot(bulge, normalize(toLight + vec3(0.0, 0.0, 1.0))));
  result = vec4(mix(mix(shade, glow, through), glint, mirrored), paint.a * smoothstep(1.0, min(0.75, 1.0 - 1.5 * fwidth(off)), off));
  if (result.a < 0.2) discard;
}
#endif
