// Pass 0 widens the silhouettes; pass 1 lays what has grown beyond them over the picture. What is hidden of a body has left
// a trace in them: scraps of him between leaves have no lines, but his own contour has.
#pragma passes 2
#pragma property _Spread 1
#pragma property _Intensity 0.5
#pragma texture _Silhouettes
#pragma texture _Widened
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _Spread;
uniform float _Intensity;
uniform sampler2D _Silhouettes;
uniform sampler2D _Widened;

void main() {
#if PASS == 0
  vec2 reach = texel * _Spread;
  vec4 sum = texture(picture, uv);
  for (int i = 0; i < 8; ++i) {
    float angle = float(i) * 0.7854;
    sum += texture(picture, uv + reach * vec2(cos(angle), sin(angle)));
  }
  const float kTraces = 0.12;  // as many as there can be
  sum *= sum.a > kTraces ? _Intensity : 0.0;
  result = sum / max(sum.a, 1.0);
#else
  // Unfiltered, or silhouettes of fewer pixels would eat into their lines.
  float inside = texelFetch(_Silhouettes, ivec2(uv * vec2(textureSize(_Silhouettes, 0))), 0).a;
  vec4 line = texture(_Widened, uv) * (1.0 - step(0.004, inside));
  result = texture(picture, uv) * (1.0 - line.a) + line;
#endif
}
#endif
