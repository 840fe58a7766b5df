/*
 * Sets how strongly the streaks cover the picture from their length: at a `blurFactor` of 0.003
 * `lerpFactor` is 0.51.
 */
#include "game/modes/racing/car/RadialBlur.h"

void RadialBlur::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  constexpr float kCoverPerFactor = 170;
  lerpFactor = blurFactor * kCoverPerFactor;
  RadialBlurEffect::Apply(canvas, picture, output);
}
