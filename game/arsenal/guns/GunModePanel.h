#pragma once

#include <string>

#include "game/arsenal/stage/GunPanelType.h"
#include "game/ui/FairyUIBase.h"

class GunView;
class WeaponShowManager;

namespace ui {
class Image;
}

// The gun behind the gun list and the parts window, which the player turns and zooms. Their openers show it first, and
// the window manager hides it when neither is left.
class GunModePanel : public FairyUIBase {
 public:
  inline static Ref<GunModePanel> instance;

  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;

  // The arguments are those of `WeaponShowManager::Init`. It lets the player zoom.
  WeaponShowManager& SwitchGun(const std::string& weaponId, bool rotate, GunPanelType panel, bool isCamera);
  // Null before the first gun.
  WeaponShowManager* GetManager() const;
  // Zooms out, and keeps the player from zooming.
  void SetPartPanel();
  void SetGunVisible(bool visible);
  // Where a point of the stage is seen, in the units of the screen's root.
  Vec2 PlaceOf(const SceneObject& point) const;

 private:
  Ref<ui::Image> picture;
  Ref<GunView> view;
  bool isUp = false;  // from a show to the next hide
};
