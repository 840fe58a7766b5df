// Where water laps at what stands or floats in it: a level rim around each thing, whose vertices' alpha is 0 on its outside.
#pragma blend alpha
#pragma onSurface
#define OWN_VERTEX_STAGE
#include "include/Surface.glsl"
#pragma texture _Ripples

#ifdef VERTEX
void main() { PlaceVertex(vec3(0.0), LocalNormal()); }
#endif

#ifdef FRAGMENT
uniform sampler2D _Ripples;

const float kBlurred = 2.5;  // or foam would have thorns
const float kShade = 0.55;

void main() {
  vec3 ripples = texture(_Ripples, worldPosition.xz / 5.1 - seconds * vec2(0.03, 0.05), kBlurred).rgb;
  float near = paint.a;
  float foam = smoothstep(0.70, 1.0, near + (ripples.r + ripples.g - 1.0) * 0.8) * 0.6;
  vec3 light = ambientAbove + sunColor * (0.4 * SunShare(inWholeShadow, inFocusShadow)) + lampLight;
  vec3 color = mix(paint.rgb * 0.1, vec3(0.8), foam) * light;
  result = vec4(Develop(color, worldPosition), mix(near * near * near * kShade, 1.0, foam));
}
#endif
