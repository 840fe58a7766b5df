/*
 * Makes the window classes of the home base known to the registry that the caller passes in: first
 * the general ones, then those for errands, then those of the market. Each class is a template
 * argument, so a further window needs its header above as well as a line in its group.
 */
#include "game/homebase/HomeBaseClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/homebase/HousePanel.h"
#include "game/homebase/SkillPanel.h"
#include "game/homebase/WorkDescWindow.h"
#include "game/homebase/entrust/CancelTaskWindow.h"
#include "game/homebase/entrust/ChooseGunWindow.h"
#include "game/homebase/entrust/EntrustDescWindow.h"
#include "game/homebase/entrust/EntrustPanel.h"
#include "game/homebase/entrust/TaskGunWindow.h"
#include "game/homebase/entrust/UnlockPositionWindow.h"
#include "game/homebase/market/BMBuyWindow.h"
#include "game/homebase/market/BlackPanel.h"
#include "game/homebase/market/RefreshWindow.h"

void RegisterHomeBaseClasses(ClassRegistry& classes) {
  classes.Add<HousePanel>();
  classes.Add<SkillPanel>();
  classes.Add<WorkDescWindow>();

  classes.Add<CancelTaskWindow>();
  classes.Add<ChooseGunWindow>();
  classes.Add<EntrustDescWindow>();
  classes.Add<EntrustPanel>();
  classes.Add<TaskGunWindow>();
  classes.Add<UnlockPositionWindow>();

  classes.Add<BMBuyWindow>();
  classes.Add<BlackPanel>();
  classes.Add<RefreshWindow>();
}
