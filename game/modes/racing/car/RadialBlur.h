#pragma once

#include "engine/render/ImageEffect.h"

// Streaks the rim of the picture toward a point, and leaves what is around that point sharp: the rush of a burst.
class RadialBlur : public ImageEffect {
 public:
  float blurFactor = 0;         // the share of the way to the centre between two of a streak's samples
  Vec2 blurCenter{0.5f, 0.5f};  // 0 to 1 across the picture

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

 private:
  Material mat{"SpeedBlur"};

  DESCRIBE(RadialBlur, (ImageEffect), blurFactor, blurCenter)
};
