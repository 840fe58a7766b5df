// Lit at its corners: smoke fills the screen in many layers, and none of them has detail that light could show.
#pragma blend alpha
#pragma twoSided
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"

VARYING vec4 shown;

#ifdef VERTEX
#include "include/Air.glsl"
#include "include/Shadow.glsl"

void main() {
  PlaceVertex(vec3(0.0), LocalNormal());
  float sunShare = SunShare(inWholeShadow, inFocusShadow);
  vec3 light = (ambientAbove + ambientBelow) * 0.5 + sunColor * (0.35 * sunShare) + lampLight;
  shown = vec4(Develop(paint.rgb * light, worldPosition), paint.a);
}
#endif

#ifdef FRAGMENT
void main() {
  result = shown;
#ifdef TEXTURED
  vec4 texel = texture(_MainTex, mainUv);
  result *= vec4(texel.rgb / max(texel.a, 1e-3), texel.a);
#endif
}
#endif
