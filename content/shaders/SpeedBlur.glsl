// Pass 0 streaks a small copy of the picture; pass 1 lays it, as "_BlurTex", over the rim of the sharp one.
#pragma passes 2
#pragma property _BlurFactor 0.01
#pragma property _BlurCenter 0.5 0.5 0 0
#pragma property _LerpFactor 0.5
#pragma texture _BlurTex
#include "include/Picture.glsl"

#ifdef FRAGMENT
uniform float _BlurFactor;
uniform vec4 _BlurCenter;
uniform float _LerpFactor;
uniform sampler2D _BlurTex;

// A streak is as long as five steps, and has more samples than that, or it would be a row of copies.
const float kSteps = 5.0;
const int kSamples = 12;

// The road ahead stays sharp: whoever stands on it is narrower than a streak, and would be seen through.
const float kClearRoad = 0.16;
const vec2 kShapeOfRoad = vec2(1.0, 0.55);

void main() {
  vec2 toCenter = _BlurCenter.xy - uv;
#if PASS == 0
  vec4 sum = vec4(0.0);
  float apart = _BlurFactor * kSteps / float(kSamples - 1);
  // Taken in turn from the four corners of the small copy's pixel, or thin lines would have teeth.
  vec2 corner = 1.0 / vec2(textureSize(picture, 0));
  for (int i = 0; i < kSamples; ++i) {
    sum += texture(picture, uv + toCenter * min(apart * float(i), 1.0) + corner * vec2((i & 1) * 2 - 1, (i & 2) - 1));
  }
  result = sum / float(kSamples);
#else
  float amount = _LerpFactor * (length(toCenter * kShapeOfRoad) - kClearRoad);
  result = mix(texture(picture, uv), texture(_BlurTex, uv), clamp(amount, 0.0, 1.0));
#endif
}
#endif
