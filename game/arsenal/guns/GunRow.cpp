/*
 * Writes a weapon's data into the controls of a skin, setting each state page both ways so that a
 * reused row keeps nothing of its last weapon.
 */
#include "game/arsenal/guns/GunRow.h"

#include "engine/ui/Ui.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/pieces/PriceButton.h"

namespace GunRow {

void Present(const WeaponData& weapon, ui::Panel& row) {
  PresentTitle(weapon, row);
  row.Child<ui::Loader>("gloader_gun").SetUrl(weapon.GetIcon());
  row.GetController("had").SetPage(weapon.IsUnlock() ? 0 : 1);
  row.GetController("equipedState").SetPage(weapon.id == WeaponManager::Instance().curWeaponID ? 1 : 0);
  // Only an owned weapon can count as new.
  row.GetController("newWeaponState").SetPage(weapon.IsUnlock() && weapon.isNew() ? 1 : 0);
  // The price is filled in for owned weapons too; the "had" page tells the two cases apart.
  const WeaponData::Price price = weapon.UnlockPrice();
  PriceButton::Show(row.Child("com_price"), price.currency, price.amount);
}

void PresentTitle(const WeaponData& weapon, ui::Panel& panel) {
  panel.Child<ui::Text>("text_gunname").SetText(weapon.weaponEntity->name);
  panel.Child<ui::Text>("text_gunlevel")
      .SetText(Format(FairyUIBase::TranslateText("shop_gunlevel"), weapon.GetLevel()));
}

}  // namespace GunRow
