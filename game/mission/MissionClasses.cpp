#include "game/mission/MissionClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/flow/MissionLoader.h"
#include "game/mission/CGCtrl.h"
#include "game/progression/campaign/MissionsManager.h"

void RegisterMissionClasses(ClassRegistry& classes) { classes.Add<CGCtrl, MissionLoader, MissionsManager>(); }
