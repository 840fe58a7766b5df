/*
 * Enters the windows of this folder and two singletons, FairyUIManager and TweenAnimationManager,
 * in the class registry. A class that is added here needs its header above, since Add takes the
 * type itself.
 */
#include "game/ui/UiClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/ui/ActivityLoadingPanel.h"
#include "game/ui/BuyBgWindow.h"
#include "game/ui/ConfirmWindow.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GameTipPlusWindow.h"
#include "game/ui/GameTipWindow.h"
#include "game/ui/GuidPanel.h"
#include "game/ui/LoadingPanel.h"
#include "game/ui/TipWindow.h"
#include "game/ui/TweenAnimationManager.h"

// Must run before one of these classes is looked up in the registry.
void RegisterUiClasses(ClassRegistry& classes) {
  classes.Add<ActivityLoadingPanel>();
  classes.Add<BuyBgWindow>();
  classes.Add<ConfirmWindow>();
  classes.Add<FairyUIManager>();
  classes.Add<GameTipPlusWindow>();
  classes.Add<GameTipWindow>();
  classes.Add<GuidPanel>();
  classes.Add<LoadingPanel>();
  classes.Add<TipWindow>();
  classes.Add<TweenAnimationManager>();
}
