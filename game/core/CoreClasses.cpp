/*
 * Adds the core room's component classes, one by one, to the registry that the caller passes in. A
 * further class needs a line of its own here and its header among the includes.
 */
#include "game/core/CoreClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/core/AnimListener.h"
#include "game/core/AudioManager.h"
#include "game/core/DontDestroyGameObject.h"
#include "game/core/FPSPrinter.h"
#include "game/core/GameController.h"
#include "game/core/StorageWatch.h"
#include "game/core/TestNeed.h"
#include "game/core/TimeMgr.h"

void RegisterCoreClasses(ClassRegistry& classes) {
  classes.Add<AnimListener>();
  classes.Add<AudioManager>();
  classes.Add<DontDestroyGameObject>();
  classes.Add<FPSPrinter>();
  classes.Add<GameController>();
  classes.Add<StorageWatch>();
  classes.Add<TestNeed>();
  classes.Add<TimeMgr>();
}
