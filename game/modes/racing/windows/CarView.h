#pragma once

#include <string_view>

#include "engine/scene/Component.h"

namespace ui {
class Image;
class Object;
}  // namespace ui

// The garage, in two images of a window: the room, and before it a car on its turntable, with what its upgrades have
// added.
class CarView : public Component {
 public:
  static CarView& Of(ui::Image& image);

  // Once. It is a still: to draw the whole room in each frame is dear without a graphics card.
  void ShowRoom(ui::Image& image) const;

  // It lands on its springs.
  void Show(std::string_view carId);
  // Likewise, and turns once, so that one sees what an upgrade has added.
  void ShowAllRound(std::string_view carId);
  // Swipes on the area turn the car, and it stands still under the finger.
  void TakeGestures(ui::Object& area);
  void OnFrame() override;

 private:
  Ref<SceneObject> stage;
  Ref<SceneObject> turntable;
  Ref<SceneObject> car;
  Ref<SceneObject> body;  // of the car
  float yaw = 0;
  float toTurn = 0;        // degrees, beside its usual pace
  float sinceLanding = 0;  // seconds
  bool isHeld = false;
};
