#include "game/mission/MissionClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/mission/CGCtrl.h"
#include "game/mission/MissionLoader.h"
#include "game/mission/MissionsManager.h"

void RegisterMissionClasses(ClassRegistry& classes) { classes.Add<CGCtrl, MissionLoader, MissionsManager>(); }
