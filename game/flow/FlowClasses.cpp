/*
 * Adds this folder's components to the registry; RegisterGameClasses calls it along with the other
 * areas.
 */
#include "game/flow/FlowClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/flow/Boot.h"
#include "game/flow/LoadingController.h"
#include "game/flow/MissionLoader.h"

void RegisterFlowClasses(ClassRegistry& classes) {
  classes.Add<Boot>();
  classes.Add<LoadingController>();
  classes.Add<MissionLoader>();
}
