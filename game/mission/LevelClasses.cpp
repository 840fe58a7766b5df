/*
 * Enters the components that mission levels are built from into the registry it is handed: two
 * controllers in one call, twelve actions in another. The registry is only filled here, nothing is
 * created.
 */
#include "game/mission/LevelClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/mission/MainController.h"
#include "game/mission/PathController.h"
#include "game/mission/actions/Anim.h"
#include "game/mission/actions/Bomb.h"
#include "game/mission/actions/Climb.h"
#include "game/mission/actions/Drive.h"
#include "game/mission/actions/Drop.h"
#include "game/mission/actions/Flee.h"
#include "game/mission/actions/Jump.h"
#include "game/mission/actions/Kill.h"
#include "game/mission/actions/Move.h"
#include "game/mission/actions/RPG.h"
#include "game/mission/actions/Spawn.h"
#include "game/mission/actions/SplineMove.h"
#include "game/npc/IVehicle.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"

void RegisterLevelClasses(ClassRegistry& classes) {
  classes.Add<MainController, PathController>();
  // A new action needs both its header above and its name in this list.
  classes.Add<Anim, Bomb, Climb, Drive, Drop, Flee, Jump, Kill, Move, RPG, Spawn, SplineMove>();
}
