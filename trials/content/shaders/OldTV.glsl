// A tube that bulges the more the lower "_Expand" is, with snow and "_StripeIntensity" radians of stripes.
#pragma property _Expand 0.7
#pragma property _NoiseIntensity 0.3
#pragma property _StripeIntensity 500
#include "include/Picture.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform float _Expand;
uniform float _NoiseIntensity;
uniform float _StripeIntensity;

void main() {
  vec2 fromMiddle = uv - 0.5;
  float rim = dot(fromMiddle, fromMiddle);
  vec2 place = 0.5 + fromMiddle * (_Expand + rim * (1.0 - _Expand) * 2.0);
  float snow = Hash(vec3(gl_FragCoord.xy, mod(floor(realSeconds * 30.0), 97.0)));
  vec3 color = mix(texture(picture, place).rgb, vec3(snow), _NoiseIntensity);
  result = vec4(color * (0.85 + 0.15 * sin(place.y * _StripeIntensity)) * (1.0 - rim), 1.0);
}
#endif
