#pragma once

#include "engine/render/ImageEffect.h"

// Draws the `Outline`s of all that the camera on its object sees.
class OutlineEffect : public ImageEffect {
 public:
  int downsampling = 0;  // the lines are made at a size that is halved this often
  // Each round widens them by `blurMinSpread`, and by `blurSpread` more than the one before.
  int iterations = 1;
  float blurMinSpread = 1;
  float blurSpread = 0.5f;
  float blurIntensity = 0.5f;  // lower makes them softer
  bool onlySeen = false;       // else they show through all but occluders

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override;

 private:
  Material material{"Outline"};

  DESCRIBE(OutlineEffect, (ImageEffect), downsampling, iterations, blurMinSpread, blurSpread, blurIntensity, onlySeen)
};
