#include "game/activities/ActivitiesClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/activities/pass/GamePassPanel.h"
#include "game/activities/signin/SignPanel.h"
#include "game/activities/signin/classic/ChrisDaySevenPanel.h"
#include "game/activities/signin/classic/DaySevenPanel.h"

void RegisterActivitiesClasses(ClassRegistry& classes) {
  classes.Add<GamePassPanel>();

  classes.Add<ChrisDaySevenPanel>();
  classes.Add<DaySevenPanel>();
  classes.Add<SignPanel>();
}
