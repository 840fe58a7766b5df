// Lines where the brightness changes, by Sobel's weights.
#include "include/Edges.glsl"

#ifdef FRAGMENT
void main() {
  vec2 slope = vec2(0.0);
  for (int y = -1; y <= 1; ++y) {
    for (int x = -1; x <= 1; ++x) {
      vec2 aside = vec2(x, y);
      slope += aside * (2.0 - abs(aside.yx)) * Luminance(texture(picture, uv + aside * texel).rgb);
    }
  }
  result = WithEdge(min(abs(slope.x) + abs(slope.y), 1.0));
}
#endif
