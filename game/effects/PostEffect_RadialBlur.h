#pragma once

#include "engine/render/ImageEffect.h"

// Streaks toward a point of the picture: the rush of a bullet's flight.
class PostEffect_RadialBlur : public ImageEffect {
 public:
  float blurRadius = 2.2f;  // how fast the streaks set in, away from the centre
  float blurStrengh = 1;    // their length; at 0 the effect costs nothing
  Vec2 blurCenter;          // -1 to 1 across the picture
  float uniformBlur = 0;    // how much of them covers the centre too
  int downSample = 1;       // the picture's sides are divided by this first

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return blurStrengh != 0; }

 private:
  Material material{"RadialBlur"};

  DESCRIBE(PostEffect_RadialBlur, (ImageEffect), blurRadius, blurStrengh, blurCenter, uniformBlur, downSample)
};
