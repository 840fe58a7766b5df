#include "game/menus/stage/PlayerMod.h"

#include "engine/scene/World.h"
#include "game/core/EngineNotifications.h"
#include "game/core/GameObjectUtil.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/progression/weapons/WeaponManager.h"

void PlayerMod::OnCreate() {
  EngineNotifications::WeaponEquiped.Add(this, [this] {
    if (Object().IsActive()) Rebuild();
  });
}

void PlayerMod::Rebuild() {
  if (weapon) Destroy(*weapon);
  WeaponManager& weapons = WeaponManager::Instance();
  const SceneObject* const prefab = weapons.GetWeaponPrefab(weapons.curWeaponID, WeaponDisplayPos::Home);
  if (!prefab) return;

  weapon = &GameObjectUtil::Clone(*prefab, &Object());
  weapons.UpdateComponent(*weapon);
  // The template centres its model for a stand; a hand holds it by the grip, which is the model's own origin.
  if (SceneObject* const model = weapon->Child("model")) model->SetLocalPosition(Vec3::Zero);
  // On a stand its cartridges lie beside it.
  const ShopItemSetting* const setting = weapon->Find<ShopItemSetting>();
  if (setting && setting->ammoPoint) setting->ammoPoint->SetActive(false);
  GameObjectUtil::SetLayer(*weapon, Object().layer);
}
