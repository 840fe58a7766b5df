#pragma once

#include "engine/base/Random.h"
#include "engine/render/ImageEffect.h"

// The grainy picture of a light amplifier, for as long as the component is enabled.
class PostEffect_NightVision : public ImageEffect {
 public:
  float contrast = 2;    // 0 to 4
  float brightness = 1;  // 0 to 2
  Color nightVisionColor{0.35f, 1, 0.45f, 1};
  float scanLineTileAmount = 4;

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

 protected:
  Material material{"NightVision"};

 private:
  RandomGenerator grain;

  DESCRIBE(PostEffect_NightVision, (ImageEffect), contrast, brightness, nightVisionColor, scanLineTileAmount)
};
