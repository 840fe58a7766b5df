#pragma once

#include "engine/render/Canvas.h"
#include "engine/scene/Component.h"

// Base of components that change the picture of the camera on their object, with all that earlier cameras have left in
// it. Enabled ones run in their order on the object. content/shaders/README.md lists the shaders for them.
//
//   void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) override {
//     material.SetFloat("_Brightness", brightness);
//     canvas.Draw(picture, output, material);
//   }
//
// It is called only in frames that are drawn: fades and timers belong in `OnFrame`.
class ImageEffect : public Component {
 public:
  // Must fill all of `output`.
  virtual void Apply(Canvas& canvas, RenderTexture& picture, RenderTexture& output) = 0;
  // An effect that would leave the picture as it is says no, and costs nothing.
  virtual bool ChangesPicture() const { return true; }
  // One that leaves so little of the scene that nobody would miss its movements says yes. Then the screen keeps the
  // first picture that was drawn with it, and nothing of the scene is drawn anew.
  virtual bool HoldsPicture() const { return false; }
};
