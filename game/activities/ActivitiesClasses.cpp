/*
 * Adds the windows and panels of the activities to the class registry it is given, one type to a
 * line. Add() takes the class as a template argument and no object, so nothing is shown or created
 * for the player here. A class is made known through this function only if it has both its include
 * and its line.
 */
#include "game/activities/ActivitiesClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/activities/candy/EquipChooseWindow.h"
#include "game/activities/candy/SugarShopBuyTipWindow.h"
#include "game/activities/candy/SugarShopPanel.h"
#include "game/activities/festivals/ChrisCharacterWindow.h"
#include "game/activities/festivals/GameVideo.h"
#include "game/activities/festivals/HalloweenGiftWindow.h"
#include "game/activities/festivals/HalloweenSignWindow.h"
#include "game/activities/hub/ActivityInfoWindow.h"
#include "game/activities/hub/ActivityPanel.h"
#include "game/activities/luck/DescWindow.h"
#include "game/activities/luck/JackPotWindow.h"
#include "game/activities/luck/NewSpinPanel.h"
#include "game/activities/pass/GamePassPanel.h"
#include "game/activities/signin/SignPanel.h"

// The registry belongs to the caller and is not kept after the call.
void RegisterActivitiesClasses(ClassRegistry& classes) {
  classes.Add<ActivityInfoWindow>();
  classes.Add<ActivityPanel>();

  classes.Add<GamePassPanel>();

  classes.Add<SignPanel>();

  classes.Add<DescWindow>();
  classes.Add<JackPotWindow>();
  classes.Add<NewSpinPanel>();

  classes.Add<EquipChooseWindow>();
  classes.Add<SugarShopBuyTipWindow>();
  classes.Add<SugarShopPanel>();
  classes.Add<ChrisCharacterWindow>();
  classes.Add<GameVideo>();
  classes.Add<HalloweenGiftWindow>();
  classes.Add<HalloweenSignWindow>();
}
