/*
 * Puts the screens and windows of the menus, along with CameraPreview and Souvenirs, into the
 * class registry that the caller hands over. One function does it in a single pass, with one Add
 * per class, and keeps nothing afterwards.
 */
#include "game/menus/MenusClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/menus/ChoosePanel.h"
#include "game/menus/HomePanel.h"
#include "game/menus/StartPanel.h"
#include "game/menus/ZhuangTaiLanWindow.h"
#include "game/menus/ZhuangtaiWindow.h"
#include "game/menus/boards/NewrankPanel.h"
#include "game/menus/boards/UserDetailWindow.h"
#include "game/menus/mail/MailPanel.h"
#include "game/menus/mail/MailWindows.h"
#include "game/menus/map/BOSSPanel.h"
#include "game/menus/map/ChapterRewardWindow.h"
#include "game/menus/map/MapPanel.h"
#include "game/menus/map/SkipTimeWindow.h"
#include "game/menus/profile/AnnoWindow.h"
#include "game/menus/profile/CountryWindow.h"
#include "game/menus/profile/DataPanel.h"
#include "game/menus/profile/EvaluationWindow.h"
#include "game/menus/profile/RenameWindow.h"
#include "game/menus/roles/ChooseLeadPanel.h"
#include "game/menus/roles/LeadPushWindow.h"
#include "game/menus/roles/LeaderADSWindow.h"
#include "game/menus/settings/SetPanel.h"
#include "game/menus/stage/CameraPreview.h"
#include "game/menus/stage/Souvenirs.h"

// Add gets a type as its template argument, no object and no name, so a further class needs its
// header among the includes above and a line of its own here. The groups largely follow the
// folders of the headers; SetPanel, from the settings folder, stands with the profile windows.
void RegisterMenusClasses(ClassRegistry& classes) {
  classes.Add<HomePanel>();
  classes.Add<ChoosePanel>();
  classes.Add<StartPanel>();
  classes.Add<ZhuangTaiLanWindow>();
  classes.Add<ZhuangtaiWindow>();

  classes.Add<NewrankPanel>();
  classes.Add<UserDetailWindow>();

  classes.Add<MailPanel>();
  classes.Add<MailWindows>();

  classes.Add<BOSSPanel>();
  classes.Add<ChapterRewardWindow>();
  classes.Add<MapPanel>();
  classes.Add<SkipTimeWindow>();

  classes.Add<AnnoWindow>();
  classes.Add<CountryWindow>();
  classes.Add<DataPanel>();
  classes.Add<EvaluationWindow>();
  classes.Add<RenameWindow>();
  classes.Add<SetPanel>();

  classes.Add<ChooseLeadPanel>();
  classes.Add<LeaderADSWindow>();
  classes.Add<LeadPushWindow>();

  classes.Add<CameraPreview>();
  classes.Add<Souvenirs>();
}
