/*
 * Clones the player's current shop weapon under this object once, at creation, and fits its
 * attachments. Without such a weapon the object stays empty.
 */
#include "game/mission/films/CGRifle.h"

#include "engine/scene/Template.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/progression/weapons/WeaponManager.h"

void CGRifle::OnCreate() {
  const WeaponManager& weapons = WeaponManager::Instance();
  const SceneObject* const original = weapons.GetCurShopWeapon();
  if (!original) return;
  SceneObject& gun = Clone(*original, &Object());
  weapons.UpdateComponent(gun);
  GameObjectUtil::SetLayer(gun, Layer_CG);
  const ShopItemSetting* const setting = gun.Find<ShopItemSetting>();
  // Shifts the whole gun by the gap between its scope point and this object. A gun without that
  // point stays where it was cloned.
  if (setting && setting->scopePoint) gun.Move(Object().Position() - setting->scopePoint->Position(), Space::World);
}
