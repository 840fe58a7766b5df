/*
 * Enters the component classes of the people's side of the game in the registry that the caller
 * hands over: the people and their helpers first, then their scripted actions, their props, the
 * props of the scene and the vehicles. It keeps nothing of its own, so the registry is the only
 * thing that it changes. The game headers bring in the classes to be entered. Some of those
 * headers only forward-declare the types that their fields refer to, as NpcBullet.h does with
 * TrailRenderer and NpcController.h with EffectController; the engine and effects headers complete
 * such types here.
 */
#include "game/npc/NpcClasses.h"

#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/physics/Spline.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/effects/EffectController.h"
#include "game/npc/Corpse.h"
#include "game/npc/Face.h"
#include "game/npc/Flinch.h"
#include "game/npc/Grasp.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcBullet.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcGroup.h"
#include "game/npc/NpcGun.h"
#include "game/npc/NpcInvincible.h"
#include "game/npc/NpcMask.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/PasserBy.h"
#include "game/npc/PathController.h"
#include "game/npc/PoolManager.h"
#include "game/npc/SlopedAim.h"
#include "game/npc/SplineAnimator.h"
#include "game/npc/Startled.h"
#include "game/npc/actions/Anim.h"
#include "game/npc/actions/Bomb.h"
#include "game/npc/actions/Climb.h"
#include "game/npc/actions/Drive.h"
#include "game/npc/actions/Drop.h"
#include "game/npc/actions/Effect.h"
#include "game/npc/actions/Flee.h"
#include "game/npc/actions/Jump.h"
#include "game/npc/actions/Kill.h"
#include "game/npc/actions/Move.h"
#include "game/npc/actions/RPG.h"
#include "game/npc/actions/Spawn.h"
#include "game/npc/actions/SplineMove.h"
#include "game/npc/machine/BossTeleport.h"
#include "game/npc/props/PropAlert.h"
#include "game/npc/props/PropBJC.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropDC.h"
#include "game/npc/props/PropDecorate.h"
#include "game/npc/props/PropDoor.h"
#include "game/npc/props/PropDrop.h"
#include "game/npc/props/PropDrop2.h"
#include "game/npc/props/PropElectric.h"
#include "game/npc/props/PropGas.h"
#include "game/npc/props/PropGroup.h"
#include "game/npc/props/PropKZMB.h"
#include "game/npc/props/PropMHQ.h"
#include "game/npc/props/PropQYT.h"
#include "game/npc/props/PropXFS.h"
#include "game/npc/props/PushedCart.h"
#include "game/npc/sceneprops/SceneDropPropController.h"
#include "game/npc/sceneprops/SceneRangePropController.h"
#include "game/npc/sceneprops/SceneSwitchPropController.h"
#include "game/npc/sceneprops/SceneTrapPropController.h"
#include "game/npc/sceneprops/SceneTriggerPropController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/npc/vehicles/VitalPartCtrl.h"

// Each class is passed as a template argument, so a new component needs both its header above and
// a line in the group where it belongs. NpcCollider is a component too, but it has no DESCRIBE
// list and is not entered here.
void RegisterNpcClasses(ClassRegistry& classes) {
  classes.Add<BossTeleport>();
  classes.Add<Face>();
  classes.Add<Flinch>();
  // Floats has no header of its own name above; its declaration comes in through one of the
  // others. Check for that before removing an include that looks unused.
  classes.Add<Floats>();
  classes.Add<Grasp>();
  classes.Add<HumanSkeleton>();
  classes.Add<KillMgr>();
  classes.Add<NpcBullet>();
  classes.Add<NpcController>();
  classes.Add<NpcEquip>();
  classes.Add<NpcGroup>();
  classes.Add<NpcGun>();
  classes.Add<NpcInvincible>();
  classes.Add<NpcMask>();
  classes.Add<NpcMissileCtrl>();
  classes.Add<NpcModelController>();
  classes.Add<NpcPropController>();
  classes.Add<PasserBy>();
  classes.Add<PathController>();
  classes.Add<PoolManager>();
  classes.Add<SplineAnimator>();
  classes.Add<SlopedAim>();
  classes.Add<Startled>();

  // The scripted actions. Their class names are short and general, such as Move, Drop and Effect,
  // so a new class elsewhere can easily clash with one of them.
  classes.Add<Anim>();
  classes.Add<Bomb>();
  classes.Add<Climb>();
  classes.Add<Drive>();
  classes.Add<Drop>();
  classes.Add<Effect>();
  classes.Add<Flee>();
  classes.Add<Jump>();
  classes.Add<Kill>();
  classes.Add<Move>();
  classes.Add<RPG>();
  classes.Add<Spawn>();
  classes.Add<SplineMove>();

  classes.Add<PropAlert>();
  classes.Add<PropBJC>();
  classes.Add<PropBomb>();
  classes.Add<PropDC>();
  classes.Add<PropDecorate>();
  classes.Add<PropDoor>();
  classes.Add<PropDrop>();
  classes.Add<PropDrop2>();
  classes.Add<PropElectric>();
  classes.Add<PropGas>();
  classes.Add<PropGroup>();
  // PropJZX also comes in through a header of another name.
  classes.Add<PropJZX>();
  classes.Add<PropKZMB>();
  classes.Add<PropMHQ>();
  classes.Add<PropQYT>();
  classes.Add<PropXFS>();
  classes.Add<PushedCart>();

  // The same holds for SceneDecoratePropController, while the other five of this group have a
  // header each.
  classes.Add<SceneDecoratePropController>();
  classes.Add<SceneDropPropController>();
  classes.Add<SceneRangePropController>();
  classes.Add<SceneSwitchPropController>();
  classes.Add<SceneTrapPropController>();
  classes.Add<SceneTriggerPropController>();

  classes.Add<VehicleController>();
  classes.Add<VitalPartCtrl>();
}
