// Pass 0 keeps what is bright at a quarter of the size, pass 1 halves it, pass 2 mixes a level with the "_Wider" one.
#pragma passes 3
#pragma texture _Wider
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform sampler2D _Wider;

const float kThreshold = 0.62;

vec3 Around(sampler2D source, vec2 reach) {
  return (texture(source, uv + reach).rgb + texture(source, uv - reach).rgb +
          texture(source, uv + vec2(reach.x, -reach.y)).rgb + texture(source, uv + vec2(-reach.x, reach.y)).rgb) * 0.25;
}

void main() {
  vec3 color = Around(picture, texel);
#if PASS == 0
  color *= clamp((max(color.r, max(color.g, color.b)) - kThreshold) / (1.0 - kThreshold), 0.0, 1.0);
#elif PASS == 2
  color = mix(color, Around(_Wider, texel * 2.0), 0.68);
#endif
  result = vec4(color, 1.0);
}
#endif
