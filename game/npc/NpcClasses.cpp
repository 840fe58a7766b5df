#include "game/npc/NpcClasses.h"

#include "engine/animation/Animator.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/ClassRegistry.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcBullet.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcGroup.h"
#include "game/npc/NpcGun.h"
#include "game/npc/NpcInvincible.h"
#include "game/npc/NpcMask.h"
#include "game/npc/NpcMissileCtrl.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/npc/vehicles/VitalPartCtrl.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/effects/EffectController.h"
#include "game/player/effects/HighlightingMgr.h"

void RegisterNpcClasses(ClassRegistry& classes) {
  classes.Add<NpcController, NpcGroup>();
  classes.Add<VehicleController, VitalPartCtrl>();
  classes.Add<NpcModelController, HumanSkeleton, KillMgr, CameraKill, HighlightingMgr>();
  classes.Add<NpcPropController, NpcEquip, NpcGun, NpcMask, NpcBullet, NpcMissileCtrl, NpcInvincible>();
}
