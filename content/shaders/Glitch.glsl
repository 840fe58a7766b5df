// A bad signal. "_Indensity": x tears blocks sideways, y splits the colours; "_Fade" is how much of it shows.
// "_Snow" is how much of the picture is lost, first in bands.
#pragma property _Indensity 0 0 0 0
#pragma property _Fade 1
#pragma property _Snow 0
#include "include/Picture.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform vec4 _Indensity;
uniform float _Fade;
uniform float _Snow;

const float kChangesPerSecond = 24.0;

void main() {
  float moment = mod(floor(realSeconds * kChangesPerSecond), 97.0);
  float block = Hash(vec3(floor(uv * vec2(3.0, 22.0)), moment));
  float torn = step(0.72, block) * (Hash(vec3(block * 91.0, moment, 5.0)) - 0.5);
  vec2 place = uv + vec2(torn * 0.12 * _Indensity.x * _Fade, 0.0);
  vec2 split = vec2((0.004 + abs(torn) * 0.02) * _Indensity.y * _Fade, 0.0);
  vec4 middle = texture(picture, place);
  result = vec4(texture(picture, place + split).r, middle.g, texture(picture, place - split).b, middle.a);
  if (_Snow <= 0.0) return;
  float grain = Hash(vec3(floor(uv * vec2(640.0, 360.0)), moment));
  float band = step(1.0 - _Snow, Hash(vec3(floor(uv.y * 36.0), moment, 3.0)));
  result.rgb = mix(result.rgb, vec3(0.5 * grain * grain), band * mix(0.7, 1.0, _Snow));
}
#endif
