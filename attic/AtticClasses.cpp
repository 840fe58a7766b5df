/*
 * Enters the attic's windows, panels, effects and other scene classes in the class registry, so
 * that they are known there beside the rest of the game's classes. The work is one function that
 * takes the registry and adds the classes in groups, one call for each folder the headers come
 * from. It keeps no state of its own. A class added to the attic needs both its include above and
 * its name in the group of its folder.
 */
#include "attic/AtticClasses.h"

#include "attic/activities/ChrisDaySevenPanel.h"
#include "attic/activities/DaySevenPanel.h"
#include "attic/activities/SpinWindow.h"
#include "attic/activities/SugarSwitchWindow.h"
#include "attic/arsenal/LevelEquipTipWindow.h"
#include "attic/arsenal/LevelTipPanel.h"
#include "attic/arsenal/ShengjiPanel.h"
#include "attic/arsenal/WeaponTipPanel.h"
#include "attic/core/BraskCameraFade.h"
#include "attic/core/BraskFPS.h"
#include "attic/core/BraskLog.h"
#include "attic/core/BraskLookAt.h"
#include "attic/core/BraskMonoRotation.h"
#include "attic/core/BraskRenderQueue.h"
#include "attic/core/BraskResources.h"
#include "attic/core/BraskUVAnim.h"
#include "attic/core/TrailRendererClear.h"
#include "attic/data/SecurityMgr.h"
#include "attic/hud/DiePanel.h"
#include "attic/hud/FightingPanel.h"
#include "attic/menus/SetWindow.h"
#include "attic/modes/pvp/JingjichangPanel.h"
#include "attic/modes/pvp/MvpPanel.h"
#include "attic/modes/pvp/PVPPreparePanel.h"
#include "attic/modes/pvp/PVPVictoryPanel.h"
#include "attic/modes/pvp/PairWindow.h"
#include "attic/modes/pvp/PvpLevelUpPanel.h"
#include "attic/modes/pvp/PvpRankAwardWindow.h"
#include "attic/modes/pvp/PvpRankWindow.h"
#include "attic/modes/pvp/TypePanel.h"
#include "attic/modes/racing/RacingObstacleInfo.h"
#include "attic/player/BlackScreen.h"
#include "attic/player/CameraSky.h"
#include "attic/player/MissionEffectCtrl.h"
#include "attic/player/MouseTouchController.h"
#include "attic/player/PlayerBullet.h"
#include "attic/player/PostEffect_EdgeDetectNormalsAndDepth.h"
#include "attic/player/PostEffect_EdgeDetection.h"
#include "attic/player/PostEffect_Glitch_ScanLineJitter.h"
#include "attic/player/PostEffect_Glitch_V1.h"
#include "attic/player/PostEffect_Shaking.h"
#include "attic/player/StaticOccluderController.h"
#include "attic/results/ChapterOverPanel.h"
#include "attic/results/ChapterStartPanel.h"
#include "attic/results/FailPanel.h"
#include "attic/results/FailedWindow.h"
#include "attic/results/MissionBiefingPanel.h"
#include "attic/results/PauseWindow.h"
#include "attic/results/SuccessWindow.h"
#include "attic/results/VictoryPanel.h"
#include "attic/shop/AdsWindow.h"
#include "attic/shop/DiamondWindow.h"
#include "attic/shop/FreeDiamondWindow.h"
#include "attic/shop/LockGiftWindow.h"
#include "attic/shop/MoneyWindow.h"
#include "attic/shop/PowerAddWindow.h"
#include "attic/shop/PowerWindow.h"
#include "attic/shop/SupplyBoxPanel.h"
#include "attic/shop/UpDiscountWindow.h"
#include "attic/ui/CommonBgPanel.h"
#include "attic/ui/VisionLowWindow.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/effects/TrailRenderer.h"
#include "engine/scene/ClassRegistry.h"

void RegisterAtticClasses() {
  // Held by reference, so the twelve calls below fill the registry itself and not a copy.
  ClassRegistry& classes = Classes();
  // A derived class is named as well as its base: ChrisDaySevenPanel extends DaySevenPanel, and
  // both stand here. SugarSwitchWindow has no code of its own but is entered like the others.
  classes.Add<ChrisDaySevenPanel, DaySevenPanel, SpinWindow, SugarSwitchWindow>();
  // The record LevelEquipTipWindowItem isn't listed, as it is a plain argument handed to its
  // window and not a window itself.
  classes.Add<LevelEquipTipWindow, LevelTipPanel, ShengjiPanel, WeaponTipPanel>();
  classes.Add<BraskCameraFade, BraskFPS, BraskLog, BraskLookAt, BraskMonoRotation, BraskRenderQueue, BraskResources,
              BraskUVAnim, TrailRendererClear>();
  classes.Add<SecurityMgr>();
  classes.Add<DiePanel, FightingPanel>();
  classes.Add<SetWindow>();
  // Names run alphabetically without regard to case, so PVPPreparePanel stands between
  // PvpLevelUpPanel and PvpRankAwardWindow. The includes above put capitals first, so the two
  // lists differ in order when compared.
  classes.Add<JingjichangPanel, MvpPanel, PairWindow, PvpLevelUpPanel, PVPPreparePanel, PvpRankAwardWindow,
              PvpRankWindow, PVPVictoryPanel, TypePanel>();
  classes.Add<RacingObstacleInfo>();
  classes.Add<BlackScreen, CameraSky, MissionEffectCtrl, MouseTouchController, PlayerBullet, PostEffect_EdgeDetection,
              PostEffect_EdgeDetectNormalsAndDepth, PostEffect_Glitch_ScanLineJitter, PostEffect_Glitch_V1,
              PostEffect_Shaking, StaticOccluderController>();
  // FailedWindow and FailPanel are two classes with headers of their own, so neither entry stands
  // for the other.
  classes.Add<ChapterOverPanel, ChapterStartPanel, FailedWindow, FailPanel, MissionBiefingPanel, PauseWindow,
              SuccessWindow, VictoryPanel>();
  classes.Add<AdsWindow, DiamondWindow, FreeDiamondWindow, LockGiftWindow, MoneyWindow, PowerAddWindow, PowerWindow,
              SupplyBoxPanel, UpDiscountWindow>();
  classes.Add<CommonBgPanel, VisionLowWindow>();
}
