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

const int kSamples = 6;

void main() {
  vec2 toCenter = _BlurCenter.xy - uv;
#if PASS == 0
  vec4 sum = vec4(0.0);
  // Each pixel begins at another point between two samples, or the streak would be a row of copies.
  float first = fract(dot(gl_FragCoord.xy, vec2(0.7549, 0.5698)));
  for (int i = 0; i < kSamples; ++i) {
    sum += texture(picture, uv + toCenter * min(_BlurFactor * (first + float(i)), 1.0));
  }
  result = sum / float(kSamples);
#else
  result = mix(texture(picture, uv), texture(_BlurTex, uv), clamp(_LerpFactor * length(toCenter), 0.0, 1.0));
#endif
}
#endif
