/*
 * Blurs the picture in rounds of a vertical and a horizontal pass, at a size divided by
 * downSample, and copies the result to the output. ShowBlur sets the number of rounds and switches
 * the effect on; OnFrame then runs that number down and switches it off at zero.
 */
#include "game/effects/PostEffect_GaussianBlur.h"

#include "engine/base/Clock.h"

namespace {

constexpr int kVerticalPass = 0;
constexpr int kHorizontalPass = 1;

}  // namespace

void PostEffect_GaussianBlur::ShowBlur(int newIterations, float newBlurSpread, int newDownSample,
                                       float newFadeOutSpeed) {
  iterations = static_cast<float>(newIterations);
  blurSpread = newBlurSpread;
  downSample = newDownSample;
  fadeOutSpeed = newFadeOutSpeed;
  SetEnabled(true);
}

void PostEffect_GaussianBlur::OnFrame() {
  iterations -= Time().Delta() * fadeOutSpeed;
  if (iterations <= 0) SetEnabled(false);
}

void PostEffect_GaussianBlur::Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) {
  const int divisor = std::max(downSample, 1);
  const int width = std::max(picture.Width() / divisor, 1);
  const int height = std::max(picture.Height() / divisor, 1);
  const std::shared_ptr<RenderTexture> halfDone = canvas.Borrow(width, height);
  const std::shared_ptr<RenderTexture> done = canvas.Borrow(width, height);

  RenderTexture* source = &picture;
  for (int i = 0; i < CeilToInt(iterations); ++i) {
    const auto round = static_cast<float>(i);
    // With 2.25 iterations there are three rounds, and the last has only 0.25 of its size.
    material.SetFloat("_BlurSize", (1 + round * blurSpread) * Clamp01(iterations - round));
    canvas.Draw(*source, *halfDone, material, kVerticalPass);
    canvas.Draw(*halfDone, *done, material, kHorizontalPass);
    source = done.get();
  }
  // With no round left the source is still the picture, which goes out unblurred.
  canvas.Copy(*source, output);
}
