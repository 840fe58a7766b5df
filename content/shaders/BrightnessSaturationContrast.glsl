#pragma property _Brightness 1
#pragma property _Saturation 1
#pragma property _Contrast 1
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _Brightness;
uniform float _Saturation;
uniform float _Contrast;

void main() {
  vec4 source = texture(picture, uv);
  vec3 color = source.rgb * _Brightness;
  color = mix(vec3(Luminance(color)), color, _Saturation);
  result = vec4(mix(vec3(0.5), color, _Contrast), source.a);
}
#endif
