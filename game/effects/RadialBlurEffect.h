#pragma once

#include "engine/render/ImageEffect.h"

// Streaks the rim of the picture toward a point, and leaves what is around that point sharp.
class RadialBlurEffect : public ImageEffect {
 public:
  float blurFactor = 1;         // the share of the way to the centre between two of a streak's samples
  float lerpFactor = 0.5f;      // how fast the streaks set in, away from the centre
  int downSampleFactor = 4;     // they are made at a size that is halved this often
  Vec2 blurCenter{0.5f, 0.5f};  // 0 to 1 across the picture

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

 private:
  Material material{"SpeedBlur"};

  DESCRIBE(RadialBlurEffect, (ImageEffect), blurFactor, lerpFactor, downSampleFactor, blurCenter)
};
