/*
 * Adds the tower mission's director and the citizens' errand to the registry that the caller hands
 * in.
 */
#include "game/modes/tower/TowerClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/modes/tower/GiftErrand.h"
#include "game/modes/tower/TowerDefenseCtrl.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"

void RegisterTowerClasses(ClassRegistry& classes) {
  classes.Add<TowerDefenseCtrl>();
  classes.Add<GiftErrand>();
}
