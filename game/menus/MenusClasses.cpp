#include "game/menus/MenusClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/menus/HomePanel.h"
#include "game/menus/MapPanel.h"
#include "game/menus/StartPanel.h"
#include "game/menus/ZhuangTaiLanWindow.h"
#include "game/menus/ZhuangtaiWindow.h"
#include "game/menus/stage/CameraPreview.h"
#include "game/ui/GuidPanel.h"

void RegisterMenusClasses(ClassRegistry& classes) {
  classes.Add<GuidPanel, HomePanel, MapPanel, StartPanel, ZhuangTaiLanWindow, ZhuangtaiWindow>();
  classes.Add<CameraPreview>();
}
