#pragma once

#include "game/effects/RadialBlurEffect.h"

// The rush of a burst: streaks that fade in as they grow.
class RadialBlur : public RadialBlurEffect {
 public:
  RadialBlur() {
    blurFactor = 0;
    downSampleFactor = 2;
  }

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

  DESCRIBE(RadialBlur, (RadialBlurEffect))
};
