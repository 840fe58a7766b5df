#include "game/ui/UiClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/hud/CGMaskPanel.h"
#include "game/hud/CGPanel.h"
#include "game/ui/ActivityLoadingPanel.h"
#include "game/ui/BuyBgWindow.h"
#include "game/ui/CommonBgPanel.h"
#include "game/ui/ConfirmWindow.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GameTipPlusWindow.h"
#include "game/ui/GameTipWindow.h"
#include "game/ui/LoadingPanel.h"
#include "game/ui/TipWindow.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/VisionLowWindow.h"

void RegisterUiClasses(ClassRegistry& classes) {
  classes.Add<FairyUIManager, TweenAnimationManager>();
  classes.Add<ActivityLoadingPanel, BuyBgWindow, CommonBgPanel, ConfirmWindow, GameTipPlusWindow, GameTipWindow,
              LoadingPanel, TipWindow, VisionLowWindow>();
  classes.Add<CGMaskPanel, CGPanel>();
}
