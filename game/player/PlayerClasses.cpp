/*
 * Makes the player's component classes known to the scene's class registry in a single call. The
 * calls run in groups: the player himself, then cameras and sights, the pad, the parts of guns,
 * and last the rockets. Each class is handed over as a template argument, with no object made here
 * and nothing kept between calls. A new component of the player needs both its header above and
 * its own line in the function.
 */
#include "game/player/PlayerClasses.h"

#include "engine/animation/Animator.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/text/SceneText.h"
#include "game/effects/NightVision.h"
#include "game/player/AudioListenerController.h"
#include "game/player/PlayerCG.h"
#include "game/player/PlayerController.h"
#include "game/player/PvpRealPlayerEquipCtrl.h"
#include "game/player/cameras/CameraCG.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraGps.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/CameraMove.h"
#include "game/player/cameras/CameraPlayer.h"
#include "game/player/cameras/CameraShaker.h"
#include "game/player/cameras/CameraSpecial.h"
#include "game/player/cameras/CameraUI.h"
#include "game/player/cameras/CameraWeapon.h"
#include "game/player/cameras/Gps.h"
#include "game/player/cameras/LastTouch.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/cameras/SightGradElement.h"
#include "game/player/cameras/SightLine.h"
#include "game/player/pad/FPlayer.h"
#include "game/player/weapons/EmptyCase.h"
#include "game/player/weapons/GunEffect.h"
#include "game/player/weapons/GunMuzzle.h"
#include "game/player/weapons/GunPart.h"
#include "game/player/weapons/GunScope.h"
#include "game/player/weapons/PhotoCameraCtrl.h"
#include "game/player/weapons/PlayerArm.h"
#include "game/player/weapons/ShopItemSetting.h"
#include "game/player/weapons/ShotgunCtrl.h"
#include "game/player/weapons/SniperSpreadCtrl.h"
#include "game/player/weapons/WeaponAnimatorEvent.h"
#include "game/player/weapons/WeaponComponetCtrl.h"
#include "game/player/weapons/WeaponController.h"
#include "game/player/weapons/rockets/MissileCollider.h"
#include "game/player/weapons/rockets/PlayerMissileCtrl.h"
#include "game/player/weapons/rockets/RPGCtrl.h"

void RegisterPlayerClasses(ClassRegistry& classes) {
  classes.Add<AudioListenerController>();
  classes.Add<PlayerCG>();
  classes.Add<PlayerController>();
  classes.Add<PvpRealPlayerEquipCtrl>();

  // These all come from the cameras folder, though some are things seen through a camera or beside
  // it, such as the sight's parts.
  classes.Add<CameraCG>();
  classes.Add<CameraDeath>();
  classes.Add<CameraGps>();
  classes.Add<CameraKill>();
  classes.Add<CameraMove>();
  classes.Add<CameraPlayer>();
  classes.Add<CameraShaker>();
  classes.Add<CameraSpecial>();
  classes.Add<CameraUI>();
  classes.Add<CameraWeapon>();
  classes.Add<Gps>();
  classes.Add<LastTouch>();
  classes.Add<LastWord>();
  classes.Add<SightCtrl>();
  classes.Add<SightGradElement>();
  classes.Add<SightLine>();

  // Pad has no header of its own name above: its declaration arrives through one of the other
  // includes, so removing an include that seems idle can break this line.
  classes.Add<FPlayer>();
  classes.Add<Pad>();

  // GunAmmo, GunBody and GunMuffler likewise have no header of their own name, so their
  // declarations too depend on what the includes above bring in.
  classes.Add<EmptyCase>();
  classes.Add<GunAmmo>();
  classes.Add<GunBody>();
  classes.Add<GunEffect>();
  classes.Add<GunMuffler>();
  classes.Add<GunMuzzle>();
  classes.Add<GunScope>();
  classes.Add<PhotoCameraCtrl>();
  classes.Add<PlayerArm>();
  classes.Add<ShopItemSetting>();
  classes.Add<ShotgunCtrl>();
  classes.Add<SniperSpreadCtrl>();
  classes.Add<WeaponAnimatorEvent>();
  classes.Add<WeaponComponetCtrl>();
  classes.Add<WeaponController>();

  // The rocket launcher is registered apart from the other weapons, together with what it fires.
  classes.Add<MissileCollider>();
  classes.Add<PlayerMissileCtrl>();
  classes.Add<RPGCtrl>();
}
