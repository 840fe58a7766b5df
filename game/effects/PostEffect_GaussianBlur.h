#pragma once

#include "engine/render/ImageEffect.h"

// Blurs a camera's picture.
class PostEffect_GaussianBlur : public ImageEffect {
 public:
  float iterations = 5;  // a part of a round blurs by that part, so that a fade is smooth
  float blurSpread = 3;  // each round reaches this many pixels further than the one before
  int downSample = 1;    // the picture's sides are divided by this first
  bool isStill = false;  // nothing moves in it

  // A blur that clears by `fadeOutSpeed` rounds a second, and then switches itself off.
  void ShowBlur(int newIterations, float newBlurSpread, int newDownSample, float newFadeOutSpeed);
  void HideBlur() { SetEnabled(false); }

  bool HoldsPicture() const override { return isStill; }
  void OnFrame() override;
  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

 private:
  Material material{"GaussianBlur"};
  float fadeOutSpeed = 0;

  DESCRIBE(PostEffect_GaussianBlur, (ImageEffect), iterations, blurSpread, downSample)
};
