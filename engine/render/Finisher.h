#pragma once

#include "engine/render/Canvas.h"

// The last step from the cameras' picture to the screen: bright things glow, and hard edges are smoothed.
class Finisher {
 public:
  enum class Edges { Smooth, Hard };

  explicit Finisher(Canvas& canvas) : canvas(canvas) {}

  // Opaque, whatever the picture's alpha.
  void Draw(RenderTexture& picture, const gl::Target& target, float bloomStrength, Edges edges);

 private:
  std::shared_ptr<RenderTexture> Spread(RenderTexture& bright, int levels);

  Canvas& canvas;
  Material bloom{"Bloom"};
  Material finish{"Finish"};
};
