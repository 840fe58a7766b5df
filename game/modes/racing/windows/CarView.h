#pragma once

#include <string_view>

#include "engine/scene/Component.h"

namespace ui {
class Image;
class Object;
}  // namespace ui

// A car on a turntable, in an image of a window.
class CarView : public Component {
 public:
  static CarView& Of(ui::Image& image);

  void Show(std::string_view carId);
  // Swipes on the area turn the car, and it stands still under the finger.
  void TakeGestures(ui::Object& area);
  void OnFrame() override;

 private:
  Ref<SceneObject> turntable;
  Ref<SceneObject> car;
  float yaw = 0;
  bool isHeld = false;
};
