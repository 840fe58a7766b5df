/*
 * Adds the result windows and RoleShow to the registry it is given. The classes are template
 * arguments, so each needs its header here, and a new window needs both an include and a place in
 * one of the lists. The calls differ in grouping alone.
 */
#include "game/results/ResultClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"
#include "game/results/LevelUpPanel.h"
#include "game/results/NewFailPanel.h"
#include "game/results/NewVictoryPanel.h"
#include "game/results/PreparePanel.h"
#include "game/results/StopPanel.h"
#include "game/results/classic/FailPanel.h"
#include "game/results/classic/FailedWindow.h"
#include "game/results/classic/MissionBiefingPanel.h"
#include "game/results/classic/PauseWindow.h"
#include "game/results/classic/SuccessWindow.h"
#include "game/results/classic/VictoryPanel.h"

void RegisterResultClasses(ClassRegistry& classes) {
  classes.Add<LevelUpPanel, NewFailPanel, NewVictoryPanel, PreparePanel, StopPanel>();
  classes.Add<RoleShow>();
  // No controller opens these; a mode may choose one by name in place of its counterpart above.
  classes.Add<FailPanel, FailedWindow, MissionBiefingPanel, PauseWindow, SuccessWindow, VictoryPanel>();
}
