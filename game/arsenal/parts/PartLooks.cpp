/*
 * Turns a part's category into a text id and an icon, the latter chosen by whether the weapon is a
 * rocket launcher.
 */
#include "game/arsenal/parts/PartLooks.h"

#include "engine/base/Text.h"
#include "game/progression/weapons/WeaponManager.h"

namespace PartLooks {

std::string NameId(ComponentCategory part) {
  if (part == ComponentCategory::none) return {};
  return part == ComponentCategory::ammo ? "popup_confirm_bullet" : Format("popup_confirm_{0}", part);
}

std::string Icon(ComponentCategory part, const WeaponData& weapon) {
  const std::vector<WeaponIcon>& icons = WeaponManager::Instance().weaponIconList;
  const auto index = static_cast<size_t>(part);
  // The category's number is the index into the list. A negative one becomes huge in the cast, so
  // this test catches it too.
  if (index >= icons.size()) return {};
  const bool isLauncher = WeaponManager::GetWeaponClassify(weapon.id) == WeaponClassify::Rpg;
  return isLauncher ? icons[index].RPGicon : icons[index].snipericon;
}

}  // namespace PartLooks
