// Smoke and dust, modelled by the light. Instead of colours the picture holds which way the puff faces, to its right (red)
// and up (green), and how open to the light it lies (blue). Smoke fills the screen in many layers, so all that is dear
// happens at the corners: a puff's colours in the shade and in full light, and where in its picture that comes from.
#pragma blend alpha
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec4 inShade;
VARYING vec3 inLight;
VARYING vec3 toLight;  // right, up and out of the picture

#ifdef VERTEX
#include "include/Air.glsl"
#include "include/Shadow.glsl"

void main() {
  PlaceVertex(vec3(0.0), vec3(0.0, -1.0, 0.0));  // lamps light it from below: mostly those are flames
  float sunShare = SunShare(inWholeShadow, inFocusShadow);
  vec3 sun = sunColor * sunShare;
  vec3 shade = ambientAbove * 0.25 + ambientBelow * 0.5 + lampLight;
  inShade = vec4(Develop(paint.rgb * shade, worldPosition), paint.a);
  inLight = Develop(paint.rgb * (shade + ambientAbove * 0.6 + sun * 1.3), worldPosition);

  vec3 pictureRight = normal;
  vec3 toEye = normalize(eye - worldPosition);
  vec3 brightest = normalize(toSun * sun.g + vec3(0.0, ambientAbove.g * 0.6 + 0.01, 0.0));
  toLight = vec3(dot(brightest, pictureRight), dot(brightest, cross(pictureRight, toEye)), dot(brightest, toEye));
}
#endif

#ifdef FRAGMENT
void main() {
  vec4 puff = vec4(0.5, 0.5, 1.0, 1.0);
#ifdef TEXTURED
  puff = texture(_MainTex, mainUv);
  puff.rgb /= max(puff.a, 1e-3);
#endif
  vec2 aside = puff.rg * 2.0 - 1.0;
  float faced = dot(aside, toLight.xy) + toLight.z * (1.0 - dot(aside, aside) * 0.5);
  // Light comes through where it is thin.
  float lit = clamp(0.32 + 0.72 * faced + (1.0 - puff.a) * max(-toLight.z, 0.0), 0.0, 1.0) * puff.b;
  // As it fades, its thin parts go first.
  result = vec4(mix(inShade.rgb, inLight, lit), inShade.a * puff.a * mix(puff.a, 1.0, inShade.a));
}
#endif
