// Streaks towards a centre, given from the middle of the picture. "_BlurStrength" is how fast they set in away from it,
// "_BlurWidth" their length, "_UniformBlur" how much of them covers the centre too.
#pragma property _BlurStrength 2.2
#pragma property _BlurWidth 1
#pragma property _BlurCenter 0 0 0 0
#pragma property _UniformBlur 0
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _BlurStrength;
uniform float _BlurWidth;
uniform vec4 _BlurCenter;
uniform float _UniformBlur;

const int kSamples = 10;
const float kStreak = 0.07;

void main() {
  vec2 toCenter = 0.5 + _BlurCenter.xy - uv;
  float amount = clamp(length(toCenter) * _BlurStrength + _UniformBlur, 0.0, 1.0);
  vec2 streak = toCenter / max(length(toCenter), 0.2) * (kStreak * _BlurWidth * amount * amount);
  vec4 sum = vec4(0.0);
  // Each pixel begins elsewhere on its streak, or long ones would show as combs.
  float start = fract(52.9829 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584))));
  for (int i = 0; i < kSamples; ++i) sum += texture(picture, uv + streak * ((float(i) + start) / float(kSamples) - 0.5));
  result = sum / float(kSamples);
}
#endif
