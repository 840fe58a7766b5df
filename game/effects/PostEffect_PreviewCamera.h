/*
 * Draws the picture through one material, whose values are set from outside; they are written
 * straight into it, so each holds for later draws until it is set again.
 */
#pragma once

#include "engine/render/ImageEffect.h"

// The glitch in which a drone loses its picture.
class PostEffect_PreviewCamera : public ImageEffect {
 public:
  void UpdateIndensity(Vec4 intensity) { material.SetVector("_Indensity", intensity); }
  void UpdateFade(float fade) { material.SetFloat("_Fade", fade); }
  void UpdateSnow(float snow) { material.SetFloat("_Snow", snow); }

  void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
    canvas.Draw(picture, output, material);
  }

 private:
  Material material{"Glitch"};
};
