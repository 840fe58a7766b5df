/*
 * Passes requests on to GunModePanel and does nothing without an instance, so callers need not
 * check whether it is open.
 */
#include "game/arsenal/guns/StagedGun.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/guns/GunModePanel.h"
#include "game/arsenal/stage/WeaponShowManager.h"

namespace StagedGun {

void Hide() {
  if (GunModePanel::instance) GunModePanel::instance->SetGunVisible(false);
}

void ShowInList(const std::string& weaponId) {
  if (GunModePanel::instance) GunModePanel::instance->SwitchGun(weaponId, true, GunPanelType::Gunpanel, true);
}

WeaponShowManager* ShowWithParts(const std::string& weaponId) {
  const Ref<GunModePanel> window = GunModePanel::instance;
  if (!window) return nullptr;
  WeaponShowManager* stage = window->GetManager();
  // The stage is null before the first gun, which counts as a change of weapon.
  if (!stage || stage->curWeaponID != weaponId) {
    stage = &window->SwitchGun(weaponId, true, GunPanelType::PartsPanel, false);
  }
  window->SetGunVisible(true);
  window->SetPartPanel();
  return stage;
}

void PinTo(ui::Object& marker, const SceneObject* point) {
  // A visible marker implies both a point and a window, so the next line may use them. PlaceOf
  // answers in root units, which the marker's parent converts to its own.
  marker.SetVisible(point && GunModePanel::instance);
  if (marker.Visible()) marker.SetPosition(marker.Parent()->FromRoot(GunModePanel::instance->PlaceOf(*point)));
}

}  // namespace StagedGun
