#pragma once

#include <memory>

#include "engine/render/ImageEffect.h"

// Draws the picture through any material; until it is given one, through a bad signal.
class PostEffect_Glitch_V1 : public ImageEffect {
 public:
  std::shared_ptr<Material> mat;

  void OnCreate() override {
    if (mat) return;
    mat = std::make_shared<Material>("Glitch");
    mat->SetVector("_Indensity", {1, 1, 0, 0});
    mat->SetFloat("_Fade", 1);
  }
  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
    canvas.Draw(picture, output, *mat);
  }
  bool ChangesPicture() const override { return mat != nullptr; }

  DESCRIBE(PostEffect_Glitch_V1, (ImageEffect), mat)
};
