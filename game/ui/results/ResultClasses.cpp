/*
 * Adds the panels shown around a mission, and RoleShow, to the registry that the caller passes in.
 * It only registers them and opens none.
 */
#include "game/ui/results/ResultClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"
#include "game/ui/results/LevelUpPanel.h"
#include "game/ui/results/NewFailPanel.h"
#include "game/ui/results/NewVictoryPanel.h"
#include "game/ui/results/PreparePanel.h"
#include "game/ui/results/StopPanel.h"
#include "game/ui/results/classic/FailPanel.h"
#include "game/ui/results/classic/FailedWindow.h"
#include "game/ui/results/classic/MissionBiefingPanel.h"
#include "game/ui/results/classic/PauseWindow.h"
#include "game/ui/results/classic/SuccessWindow.h"
#include "game/ui/results/classic/VictoryPanel.h"

// The classes are type arguments of Add, so a new one needs its header included above as well as
// its name in a list here.
void RegisterResultClasses(ClassRegistry& classes) {
  classes.Add<LevelUpPanel, NewFailPanel, NewVictoryPanel, PreparePanel, StopPanel>();
  classes.Add<RoleShow>();
  // No controller opens these; a mode may choose one by name in place of its counterpart above.
  classes.Add<FailPanel, FailedWindow, MissionBiefingPanel, PauseWindow, SuccessWindow, VictoryPanel>();
}
