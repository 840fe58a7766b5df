// A share "_Threshold" of the rows jumps sideways by "_Amount", in bouts that come "_Frequency" times a second.
#pragma property _Amount 1
#pragma property _Threshold 1
#pragma property _Frequency 1
#include "include/Picture.glsl"

#ifdef FRAGMENT
#include "include/Noise.glsl"

uniform float _Amount;
uniform float _Threshold;
uniform float _Frequency;

const float kRows = 240.0;
const float kChangesPerSecond = 30.0;
const float kWidestJump = 0.02;

void main() {
  float jump = Hash(vec3(floor(uv.y * kRows), mod(floor(realSeconds * kChangesPerSecond), 97.0), 3.0)) * 2.0 - 1.0;
  float bout = 0.5 + 0.5 * cos(6.2832 * fract(realSeconds * _Frequency));
  jump *= step(1.0 - _Threshold, abs(jump)) * bout * _Amount * kWidestJump;
  result = texture(picture, vec2(fract(uv.x + jump), uv.y));
}
#endif
