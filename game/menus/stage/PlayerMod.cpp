/*
 * Keeps the equipped weapon on its object and replaces it when another is equipped; while inactive
 * it skips the notice, since OnEnable rebuilds anyway.
 */
#include "game/menus/stage/PlayerMod.h"

#include "engine/scene/World.h"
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
  weapon = ShopItemSetting::MakeCarried(WeaponManager::Instance().curWeaponID, Object());
}
