#pragma once

#include "engine/render/ImageEffect.h"

// A picture that is to last, as a photographer would print it: warm, a little harder than life, and darker the farther
// from whom it is about.
class PostEffect_Print : public ImageEffect {
 public:
  float strength = 0;      // 0 to 1; at 0 it costs nothing
  Vec2 place{0.5f, 0.5f};  // of his face, by the picture's width and height

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return strength > 0; }

 private:
  Material material{"Print"};

  DESCRIBE(PostEffect_Print, (ImageEffect), strength, place)
};
