#pragma once

#include "engine/render/ImageEffect.h"

// A lens that looks at something near: the rest of the picture is out of focus, and its lights become discs.
class PostEffect_Bokeh : public ImageEffect {
 public:
  float defocus = 0;  // 0 to 1; at 0 it costs nothing
  // A strip of the picture that stays sharp, and falls off softly: its middle and half its height, both by the
  // picture's, and likewise from left to right.
  static constexpr Vec2 kRightAcross{0.5f, 1};
  float focus = 0;
  float focusReach = 0;
  Vec2 focusAside = kRightAcross;
  float focusShare = 0;  // how much sharper it is than the rest
  // The air ripples behind a bullet: its place in the picture, and that of a point in its wake.
  Vec2 bullet;
  Vec2 wake{1, 0};
  float ripple = 0;
  float gloom = 0;  // 1 when next to no light is left, while all is out of focus

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return defocus > 0; }

 private:
  bool IsAllSharp() const;

  Material material{"Bokeh"};

  DESCRIBE(PostEffect_Bokeh, (ImageEffect), defocus, focus, focusReach, focusAside, focusShare, bullet, wake, ripple,
           gloom)
};
