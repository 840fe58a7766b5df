#pragma once

#include "engine/render/Atmosphere.h"
#include "engine/render/Canvas.h"

// The last step from the cameras' picture to the screen: it is graded by the time of day, bright things glow, and hard
// edges are smoothed.
class Finisher {
 public:
  enum class Edges { Smooth, Hard };

  explicit Finisher(Canvas& canvas) : canvas(canvas) {}

  // Opaque, whatever the picture's alpha.
  // `leastBloom`: a fainter one is left out.
  void Draw(RenderTexture& picture, const gl::Target& target, const Atmosphere& air, float leastBloom, Edges edges);

 private:
  void GradeBy(const Atmosphere& air);
  std::shared_ptr<RenderTexture> Spread(RenderTexture& bright, int levels);

  Canvas& canvas;
  Material bloom{"Bloom"};
  Material finish{"Finish"};
};
