/*
 * Works in two passes: the first draws the streaks into a small borrowed texture, the second draws
 * the picture to the output with that texture bound beside it.
 */
#include "game/effects/RadialBlurEffect.h"

#include <algorithm>

void RadialBlurEffect::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  constexpr int kStreakPass = 0;
  constexpr int kBlendPass = 1;
  constexpr int kMostHalvings = 16;
  // The limit keeps the shift below valid; 4 halvings turn 1920 into 120.
  const int halvings = Clamp(downSampleFactor, 0, kMostHalvings);
  const auto streaks =
      canvas.Borrow(std::max(picture.Width() >> halvings, 1), std::max(picture.Height() >> halvings, 1));
  material.SetFloat("_BlurFactor", blurFactor);
  material.SetVector("_BlurCenter", {blurCenter.x, blurCenter.y, 0, 0});
  material.SetFloat("_LerpFactor", lerpFactor);
  canvas.Draw(picture, *streaks, material, kStreakPass);
  material.SetTexture("_BlurTex", streaks);
  canvas.Draw(picture, output, material, kBlendPass);
  // The material outlives this call, and the texture was only borrowed for it.
  material.SetTexture("_BlurTex", nullptr);
}
