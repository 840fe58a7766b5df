#pragma once

#include <string>

#include "game/arsenal/stage/WeaponShowManager.h"

namespace ui {
class Image;
class Object;
}  // namespace ui

// A gun in an image of a window. It has a stage of its own, which runs while the image is on show and ends with it.
class GunView : public Component {
 public:
  static GunView& Of(ui::Image& image);

  bool pinch = true;  // whether pinches and the wheel zoom

  // The arguments are those of `WeaponShowManager::Init`.
  WeaponShowManager& Show(const std::string& weaponId, bool rotate, GunPanelType panel, bool isCamera);
  // A picture of it that stands still, and is drawn only once for each call.
  void ShowStill(const std::string& weaponId, GunPanelType panel);
  // Null before the first gun.
  WeaponShowManager* Stage() const { return stage.Get(); }
  // Swipes on the area turn the gun; pinches and the wheel zoom.
  void TakeGestures(ui::Object& area);

 private:
  Ref<ui::Image> image;
  Ref<WeaponShowManager> stage;
};
