/*
 * Hands the registry the component classes for weapon models and their parts, the shooter's arms,
 * the effects and the weapon catalogue, one call apiece.
 */
#include "game/player/weapons/ArmsClasses.h"

#include "engine/animation/Animator.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/player/effects/EffectController.h"
#include "game/player/weapons/GunEffect.h"
#include "game/player/weapons/GunMuzzle.h"
#include "game/player/weapons/GunScope.h"
#include "game/player/weapons/PlayerArm.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/player/weapons/WeaponComponetCtrl.h"
#include "game/progression/weapons/WeaponManager.h"

// GunPart itself is not added. The classes that derive from it are, and their DESCRIBE lists name
// it as their base.
void RegisterArmsClasses(ClassRegistry& classes) {
  classes.Add<EffectController>();
  classes.Add<GunAmmo>();
  classes.Add<GunBody>();
  classes.Add<GunEffect>();
  classes.Add<GunMuffler>();
  classes.Add<GunMuzzle>();
  classes.Add<GunScope>();
  classes.Add<PlayerArm>();
  classes.Add<ShopItemSetting>();
  classes.Add<WeaponComponetCtrl>();
  classes.Add<WeaponManager>();
}
