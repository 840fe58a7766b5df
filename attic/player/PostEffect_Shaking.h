#pragma once

#include "engine/render/ImageEffect.h"

// The red and the blue of the picture tremble apart.
class PostEffect_Shaking : public ImageEffect {
 public:
  // How far, in hundredths of the picture's width.
  float _OffsetX1 = 1;
  float _OffsetX2 = 1;

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
    material.SetFloat("_OffsetX1", _OffsetX1);
    material.SetFloat("_OffsetX2", _OffsetX2);
    canvas.Draw(picture, output, material);
  }

 private:
  Material material{"Shaking"};

  DESCRIBE(PostEffect_Shaking, (ImageEffect), _OffsetX1, _OffsetX2)
};
