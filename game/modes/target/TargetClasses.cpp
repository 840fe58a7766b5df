/*
 * Registers the board, the run, the spawn place and the two result windows with the registry that
 * the caller passes in.
 */
#include "game/modes/target/TargetClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "engine/tween/TweenAnimation.h"
#include "game/modes/target/DBFailedWindow.h"
#include "game/modes/target/DBSuccessWindow.h"
#include "game/modes/target/TargetCtrl.h"
#include "game/modes/target/TargetSpawn.h"
#include "game/player/PlayerController.h"

void RegisterTargetClasses(ClassRegistry& classes) {
  classes.Add<TargetBase, TargetCtrl, TargetSpawn>();
  classes.Add<DBFailedWindow, DBSuccessWindow>();
}
