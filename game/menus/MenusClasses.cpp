#include "game/menus/MenusClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/menus/ChoosePanel.h"
#include "game/menus/HomePanel.h"
#include "game/menus/MapPanel.h"
#include "game/menus/StartPanel.h"
#include "game/menus/ZhuangTaiLanWindow.h"
#include "game/menus/ZhuangtaiWindow.h"
#include "game/menus/roles/ChooseLeadPanel.h"
#include "game/menus/roles/LeadPushWindow.h"
#include "game/menus/roles/LeaderADSWindow.h"
#include "game/menus/stage/CameraPreview.h"

void RegisterMenusClasses(ClassRegistry& classes) {
  classes.Add<HomePanel>();
  classes.Add<MapPanel>();
  classes.Add<ChoosePanel>();
  classes.Add<StartPanel>();
  classes.Add<ZhuangTaiLanWindow>();
  classes.Add<ZhuangtaiWindow>();

  classes.Add<ChooseLeadPanel>();
  classes.Add<LeaderADSWindow>();
  classes.Add<LeadPushWindow>();

  classes.Add<CameraPreview>();
}
