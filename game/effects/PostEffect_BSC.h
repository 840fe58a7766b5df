#pragma once

#include "engine/render/ImageEffect.h"

// Brightness, saturation and contrast of a camera's picture. While all three are 1 it costs nothing.
class PostEffect_BSC : public ImageEffect {
 public:
  float brightness = 1;
  float saturation = 1;
  float contrast = 1;

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return brightness != 1 || saturation != 1 || contrast != 1; }

 private:
  Material material{"BrightnessSaturationContrast"};

  DESCRIBE(PostEffect_BSC, (ImageEffect), brightness, saturation, contrast)
};
