#include "game/results/ResultsClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/results/ActivityWeaponWindow.h"
#include "game/results/LevelUpPanel.h"
#include "game/results/NewFailPanel.h"
#include "game/results/NewVictoryPanel.h"
#include "game/results/PreparePanel.h"
#include "game/results/StopPanel.h"
#include "game/results/cards/RandomAttWindow.h"
#include "game/results/classic/ChapterOverPanel.h"
#include "game/results/classic/ChapterStartPanel.h"
#include "game/results/classic/FailPanel.h"
#include "game/results/classic/FailedWindow.h"
#include "game/results/classic/MissionBiefingPanel.h"
#include "game/results/classic/PauseWindow.h"
#include "game/results/classic/SuccessWindow.h"
#include "game/results/classic/VictoryPanel.h"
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

  // No controller opens these; a mode may choose one by name in place of its counterpart above.
  classes.Add<FailedWindow>();
  classes.Add<FailPanel>();
  classes.Add<MissionBiefingPanel>();
  classes.Add<PauseWindow>();
  classes.Add<SuccessWindow>();
  classes.Add<VictoryPanel>();

  // On the way from SuccessWindow.
  classes.Add<ChapterOverPanel>();
  classes.Add<ChapterStartPanel>();
}
