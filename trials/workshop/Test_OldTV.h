/*
 * Hands three settings to a material and draws the picture through it into the output.
 */
#pragma once

#include "engine/render/ImageEffect.h"

// The picture on a bulging tube, with snow and stripes.
class Test_OldTV : public ImageEffect {
 public:
  float expand = 0.7f;
  float noiseIntensity = 0.3f;
  float stripeIntensity = 500;

  // The settings are written on each call, so a value changed in between shows in the next draw.
  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
    material.SetFloat("_Expand", expand);
    material.SetFloat("_NoiseIntensity", noiseIntensity);
    material.SetFloat("_StripeIntensity", stripeIntensity);
    canvas.Draw(picture, output, material);
  }

 private:
  Material material{"OldTV"};

  DESCRIBE(Test_OldTV, (ImageEffect), expand, noiseIntensity, stripeIntensity)
};
