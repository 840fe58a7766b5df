#include "game/modes/racing/car/RadialBlur.h"

#include <algorithm>

void RadialBlur::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  constexpr int kStreakPass = 0;
  constexpr int kBlendPass = 1;
  constexpr float kCoverPerFactor = 170;  // so that the streaks fade in as they grow

  const auto streaks = canvas.Borrow(std::max(picture.Width() / 2, 1), std::max(picture.Height() / 2, 1));
  mat.SetFloat("_BlurFactor", blurFactor);
  mat.SetVector("_BlurCenter", {blurCenter.x, blurCenter.y, 0, 0});
  mat.SetFloat("_LerpFactor", blurFactor * kCoverPerFactor);
  canvas.Draw(picture, *streaks, mat, kStreakPass);
  mat.SetTexture("_BlurTex", streaks);
  canvas.Draw(picture, output, mat, kBlendPass);
  mat.SetTexture("_BlurTex", nullptr);
}
