/*
 * Registers eight result windows, one call for each, with the registry that the caller passes in.
 * The class is named as a template argument, so a further window needs its include as well as its
 * line.
 */
#include "game/results/ResultsClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/results/ActivityWeaponWindow.h"
#include "game/results/LevelUpPanel.h"
#include "game/results/NewFailPanel.h"
#include "game/results/NewVictoryPanel.h"
#include "game/results/PreparePanel.h"
#include "game/results/StopPanel.h"
#include "game/results/cards/RandomAttWindow.h"
#include "game/results/run/AgentSuccessWindow.h"

void RegisterResultsClasses(ClassRegistry& classes) {
  classes.Add<ActivityWeaponWindow>();
  classes.Add<AgentSuccessWindow>();
  classes.Add<LevelUpPanel>();
  classes.Add<NewFailPanel>();
  classes.Add<NewVictoryPanel>();
  classes.Add<PreparePanel>();
  classes.Add<RandomAttWindow>();
  classes.Add<StopPanel>();
}
