#include "game/ui/results/ResultClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/RoleShow.h"
#include "game/ui/results/LevelUpPanel.h"
#include "game/ui/results/NewFailPanel.h"
#include "game/ui/results/NewVictoryPanel.h"
#include "game/ui/results/PreparePanel.h"
#include "game/ui/results/StopPanel.h"

void RegisterResultClasses(ClassRegistry& classes) {
  classes.Add<LevelUpPanel, NewFailPanel, NewVictoryPanel, PreparePanel, StopPanel>();
  classes.Add<RoleShow>();
}
