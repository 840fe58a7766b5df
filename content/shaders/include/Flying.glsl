// What flies and is lit at its corners, as there is much of it.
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
#ifdef CUT_OUT
  light = max(light, vec3(0.4));  // at night it would be black shards
#endif
  shown = vec4(Develop(paint.rgb * light, worldPosition), paint.a);
}
#endif

#ifdef FRAGMENT
void main() {
  result = shown;
#ifdef TEXTURED
  vec2 place = mainUv;
#ifdef CUT_OUT
  // It doesn't fade, but turns its edge to the lens.
  place.y = 0.5 + (place.y - 0.5) / max(result.a, 0.01);
  result.a = 1.0;
#endif
  vec4 texel = texture(_MainTex, place);
#ifdef CUT_OUT
  if (texel.a < 0.4 || abs(place.y - 0.5) > 0.5) discard;
#endif
  result *= vec4(texel.rgb / max(texel.a, 1e-3), texel.a);
#endif
}
#endif
