#pragma once

#include "engine/render/ImageEffect.h"

// Draws a line wherever the picture's brightness changes.
class PostEffect_EdgeDetection : public ImageEffect {
 public:
  float edgesOnly = 0;  // at 1 the lines stand on the background's colour, not on the picture
  Color edgeColor = Color::Black;
  Color backgroundColor = Color::White;

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;

 protected:
  Material material{"EdgeDetection"};

  DESCRIBE(PostEffect_EdgeDetection, (ImageEffect), edgesOnly, edgeColor, backgroundColor)
};
