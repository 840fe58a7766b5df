// The last step to the screen: adds the bloom, if "_MainTex" holds one. Pass 1 also smooths edges, for pictures that
// were not multisampled.
#pragma passes 2
#pragma texture _MainTex
#pragma property _BloomStrength 0
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _BloomStrength;

// Blurs along an edge, never across it.
vec3 Smoothed() {
  vec2 corner = texel * 0.5;
  float rising = Luminance(texture(picture, uv + corner).rgb - texture(picture, uv - corner).rgb);
  corner.x = -corner.x;
  float falling = Luminance(texture(picture, uv + corner).rgb - texture(picture, uv - corner).rgb);
  vec2 along = vec2(rising + falling, falling - rising);
  along = along / (length(along) + 0.06) * texel * 0.7;
  return (texture(picture, uv + along).rgb + texture(picture, uv - along).rgb) * 0.5;
}

void main() {
  vec3 color = PASS == 1 ? Smoothed() : texture(picture, uv).rgb;
#ifdef TEXTURED
  color += min(texture(_MainTex, uv).rgb * _BloomStrength, 1.0) * (1.0 - color);
#endif
  result = vec4(color, 1.0);
}
#endif
