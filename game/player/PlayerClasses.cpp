#include "game/player/PlayerClasses.h"

#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/player/weapons/EmptyCase.h"
#include "game/player/weapons/FireLine.h"
#include "game/player/weapons/GunEffect.h"
#include "game/player/weapons/ShotgunCtrl.h"
#include "game/player/weapons/SniperSpreadCtrl.h"
#include "game/player/weapons/WeaponAnimatorEvent.h"
#include "game/player/weapons/WeaponController.h"

void RegisterPlayerClasses(ClassRegistry& classes) {
  classes.Add<PlayerController, WeaponController, ShotgunCtrl, SniperSpreadCtrl, WeaponAnimatorEvent, EmptyCase,
              FireLine>();
}
