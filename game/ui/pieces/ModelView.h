#pragma once

#include "engine/scene/Component.h"

class Camera;

namespace ui {
class Image;
}

// Shows in an image of a window what a camera sees, as sharp as the screen allows, whatever becomes of the image's
// size. The camera runs only while the image is on show.
class ModelView : public Component {
 public:
  static ModelView& Of(ui::Image& image);

  // Gives the camera a texture of its own, so that any number of views can be up at once.
  void Film(Camera& newCamera);
  // Likewise for what never moves. It is drawn once for each call, and again when the image has another
  // size.
  void FilmStill(Camera& newCamera);

  // Likewise for who only breathes and looks about: at low quality he is drawn in every second frame.
  void FilmCalmly(Camera& newCamera);

  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override;

 private:
  void FitTexture() const;

  Ref<ui::Image> image;
  Ref<Camera> camera;
  bool isStill = false;
  bool isCalm = false;
};
