/*
 * Holds the picture of the gun that two windows share, so that it stays up while they change
 * places. OnInit finds the picture and its view, which all later calls rely on. SwitchGun puts a
 * weapon on show with pinching allowed, and SetPartPanel forbids pinching and sends the stage back
 * from its parts.
 */
#include "game/arsenal/guns/GunModePanel.h"

#include <utility>

#include "engine/render/Camera.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/stage/GunView.h"
#include "game/arsenal/stage/WeaponShowManager.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/SettingsOffered.h"
#include "game/ui/pieces/WindowEffect.h"

void GunModePanel::OnInit() {
  instance = this;
  picture = &GetChild<ui::Image>("ggragh_mode");
  view = &GunView::Of(*picture);
  view->TakeGestures(GetChild("ggraph_touch"));
  // The smoke is left out at the lowest picture quality.
  if (GameManager::Instance().PictureQuality() > PictureQualityType::Low) {
    WindowEffect::Play(GetChild<ui::Graph>("ggraph_effect"), "particles/UI/UI_Smoke");
  }
}

// It is shown again at each change between the two windows, and then stays as it is.
void GunModePanel::DoShowAnimation() {
  if (std::exchange(isUp, true)) return;
  EngineNotifications::RaiseSettingsOffered(false);
  GetTransition("commonShow").Play();
}

void GunModePanel::DoHideAnimation() {
  // A hide without a show before it does nothing, so the settings are withdrawn and offered again
  // strictly in turn.
  if (!std::exchange(isUp, false)) return;
  EngineNotifications::RaiseSettingsOffered(true);
  // The base hides the panel only after the transition, which would otherwise not be seen.
  GetTransition("commonHide").Play([this] { FairyUIBase::DoHideAnimation(); });
}

WeaponShowManager& GunModePanel::SwitchGun(const std::string& weaponId, bool rotate, GunPanelType panel,
                                           bool isCamera) {
  // SetPartPanel may have switched this off, so each gun switches it on again.
  view->pinch = true;
  SetGunVisible(true);
  return view->Show(weaponId, rotate, panel, isCamera);
}

WeaponShowManager* GunModePanel::GetManager() const { return view->Stage(); }

void GunModePanel::SetPartPanel() {
  view->pinch = false;
  // Before the first gun there is no stage to send back.
  if (WeaponShowManager* const stage = GetManager()) stage->RetrunPartsPanel();
}

void GunModePanel::SetGunVisible(bool visible) { picture->SetVisible(visible); }

Vec2 GunModePanel::PlaceOf(const SceneObject& point) const {
  // The view runs from 0 to 1 with y upwards, the picture with y downwards. A point seen at (0.25,
  // 0.75) in a picture of 400 by 200 lies at (100, 50), before ToRoot. A gun must have been shown
  // first, as the stage is used unchecked.
  const Vec3 seen = GetManager()->gunCamera->WorldToViewportPoint(point.Position());
  return picture->ToRoot(picture->Size() * Vec2{seen.x, 1 - seen.y});
}
