#include "game/menus/stage/PlayerMod.h"

#include "engine/scene/World.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/notifications/WeaponEquiped.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/progression/weapons/WeaponManager.h"

void PlayerMod::OnCreate() {
  EngineNotifications::WeaponEquiped.Add(this, [this] {
    if (Object().IsActive()) Rebuild();
  });
}

void PlayerMod::Rebuild() {
  Destroy(weapon);
  weapon = MakeCarried(WeaponManager::Instance().curWeaponID, Object());
}

SceneObject* PlayerMod::MakeCarried(const std::string& weaponId, SceneObject& holder) {
  const SceneObject* const prefab = WeaponManager::GetWeaponPrefab(weaponId, WeaponDisplayPos::Home);
  if (!prefab) return nullptr;

  SceneObject& gun = GameObjectUtil::Clone(*prefab, &holder);
  WeaponManager::Instance().UpdateComponent(gun);
  // The template centres its model for a stand; a hand holds it by the grip, which is the model's own origin.
  if (SceneObject* const model = gun.Child("model")) model->SetLocalPosition(Vec3::Zero);
  // On a stand its cartridges lie beside it.
  const ShopItemSetting* const setting = gun.Find<ShopItemSetting>();
  if (setting && setting->ammoPoint) setting->ammoPoint->SetActive(false);
  GameObjectUtil::SetLayer(gun, holder.layer);
  return &gun;
}
