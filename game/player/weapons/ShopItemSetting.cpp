#include "game/player/weapons/ShopItemSetting.h"

#include "game/core/GameObjectUtil.h"
#include "game/progression/weapons/WeaponManager.h"

void ShopItemSetting::Reset() {
  Object().SetLocalPose(Vec3::Zero, Quat());
  Object().SetLocalScale(Vec3::One);
  for (const Ref<SceneObject>& mount : {ammoPoint, bodyPoint, clipPoint, muzzlePoint, scopePoint}) {
    if (SceneObject* const attachment = mount ? mount->Child(0) : nullptr) Destroy(*attachment);
  }
}

SceneObject* ShopItemSetting::MakeCarried(const std::string& weaponId, SceneObject& holder) {
  const SceneObject* const prefab = WeaponManager::GetWeaponPrefab(weaponId, WeaponDisplayPos::Home);
  if (!prefab) return nullptr;

  SceneObject& gun = GameObjectUtil::Clone(*prefab, &holder);
  WeaponManager::Instance().UpdateComponent(gun);
  // The template centres its model for a stand; a hand holds it by the grip, which is the model's own origin.
  if (SceneObject* const model = gun.Child("model")) {
    model->SetLocalPosition(Vec3::Zero);
    // Where his hand is, no bipod and no sling's ring get in its way.
    if (SceneObject* const below = model->Child("below")) below->SetActive(false);
  }
  // On a stand its cartridges lie beside it.
  const ShopItemSetting* const setting = gun.Find<ShopItemSetting>();
  if (setting && setting->ammoPoint) setting->ammoPoint->SetActive(false);
  GameObjectUtil::SetLayer(gun, holder.layer);
  return &gun;
}
