// A picture as a photographer would print it: the eye goes to one place, which is the brightest; lights are warm, and
// shade is cool.
#pragma property _Strength 0
#pragma property _Place 0.5 0.5 1.78 0
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _Strength;
uniform vec4 _Place;  // in the picture, and the picture's width by its height

const vec3 kShade = vec3(-0.022, 0.002, 0.034);
const vec3 kLights = vec3(0.050, 0.016, -0.040);

void main() {
  vec3 color = texture(picture, uv).rgb;
  float way = length((uv - _Place.xy) * vec2(_Place.z, 1.0) * vec2(0.72, 1.0));
  vec3 print = color * mix(1.08, 0.68, smoothstep(0.25, 1.2, way));
  print = mix(print, print * print * (3.0 - 2.0 * print), 0.2);
  float grey = Luminance(print);
  print = mix(vec3(grey), print, 1.04) + kShade * (1.0 - grey) * (1.0 - grey) + kLights * grey;
  result = vec4(mix(color, clamp(print, 0.0, 1.0), _Strength), 1.0);
}
#endif
