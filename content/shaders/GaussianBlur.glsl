// Pass 0 blurs up and down, pass 1 sideways.
#pragma passes 2
#pragma property _BlurSize 1
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _BlurSize;

void main() {
  vec2 stride = (PASS == 0 ? vec2(0.0, texel.y) : vec2(texel.x, 0.0)) * _BlurSize;
  result = texture(picture, uv) * 0.4026 + (texture(picture, uv + stride) + texture(picture, uv - stride)) * 0.2442 +
           (texture(picture, uv + stride * 2.0) + texture(picture, uv - stride * 2.0)) * 0.0545;
}
#endif
