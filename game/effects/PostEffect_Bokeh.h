#pragma once

#include "engine/render/ImageEffect.h"

// A lens that looks at something near: the rest of the picture is out of focus, and its lights become discs.
class PostEffect_Bokeh : public ImageEffect {
 public:
  float defocus = 0;  // 0 to 1; at 0 it costs nothing
  // What is as far away stays sharp, and the farther behind it or before it, the less.
  float focus = 0;       // metres
  float focusReach = 1;  // so many to either side of that are as sharp, however near the lens is
  float focusShare = 0;  // how much sharper that is than the rest
  bool blursForeground = true;
  Vec2 focusMiddle;       // in the picture
  float focusRadius = 0;  // by its height; what is farther aside is blurred, too, unless it is 0
  // The air ripples behind a bullet: its place in the picture, and that of a point in its wake.
  Vec2 bullet;
  Vec2 wake{1, 0};
  float ripple = 0;
  float gloom = 0;  // 1 when next to no light is left, while all is out of focus

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override;
  bool ChangesPicture() const override { return defocus > 0; }

 private:
  Vec4 PlaneIn(const Canvas::Depths& scene) const;

  Material material{"Bokeh"};

  DESCRIBE(PostEffect_Bokeh, (ImageEffect), defocus, focus, focusReach, focusShare, blursForeground, focusMiddle,
           focusRadius, bullet, wake, ripple, gloom)
};
