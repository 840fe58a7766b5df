#pragma once

#include <string>

class SceneObject;
class WeaponShowManager;

namespace ui {
class Object;
}

// The gun behind the gun list and the parts window. GunModePanel shows it; while that is closed, nothing happens here.
namespace StagedGun {

void Hide();
// As the gun list does: the player may zoom.
void ShowInList(const std::string& weaponId);
// As the parts window does: zoomed out. A stage that holds this weapon already goes on as it stands.
WeaponShowManager* ShowWithParts(const std::string& weaponId);
// Puts the marker where that point of the gun is seen, or hides it.
void PinTo(ui::Object& marker, const SceneObject* point);

}  // namespace StagedGun
