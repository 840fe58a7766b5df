/*
 * Sets the type in the argument and in the UI manager together.
 */
#include "game/ui/records/WuqiKuWindowItem.h"

#include "game/ui/FairyUIManager.h"

void WuqiKuWindowItem::SetWeapontype(WeaponType weaponType) {
  type = weaponType;
  FairyUIManager::Instance().wepontype = weaponType;
}
