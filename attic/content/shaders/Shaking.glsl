// Red trembles to the left by "_OffsetX1" hundredths of the width, blue to the right by "_OffsetX2".
#pragma property _OffsetX1 1
#pragma property _OffsetX2 1
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _OffsetX1;
uniform float _OffsetX2;

const float kTremblesPerSecond = 7.0;

void main() {
  vec2 aside = vec2(0.01 * (0.7 + 0.3 * cos(6.2832 * fract(realSeconds * kTremblesPerSecond))), 0.0);
  result = texture(picture, uv);
  result.r = texture(picture, uv + aside * _OffsetX1).r;
  result.b = texture(picture, uv - aside * _OffsetX2).b;
}
#endif
