#pragma once

#include "engine/render/ImageEffect.h"

// Rows of the picture jump sideways.
class PostEffect_Glitch_ScanLineJitter : public ImageEffect {
 public:
  float amount = 1;     // how far
  float threshold = 1;  // the share of the rows that do
  float frequency = 1;  // of the bouts, a second

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
    material.SetFloat("_Amount", amount);
    material.SetFloat("_Threshold", threshold);
    material.SetFloat("_Frequency", frequency);
    canvas.Draw(picture, output, material);
  }

 private:
  Material material{"ScanLineJitter"};

  DESCRIBE(PostEffect_Glitch_ScanLineJitter, (ImageEffect), amount, threshold, frequency)
};
