/*
 * Enters the components of the solo and team matches in the registry that the caller hands over.
 * It keeps no state, and each class has one `Add` of its own. The headers above supply the class
 * definitions, so a component that joins the list needs its header there too.
 */
#include "game/modes/pvp/match/PvpMatchClasses.h"

#include "engine/audio/AudioClip.h"
#include "engine/render/Camera.h"
#include "engine/scene/ClassRegistry.h"
#include "game/effects/EffectController.h"
#include "game/modes/pvp/match/BornPoint.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "game/modes/pvp/match/PvpPlayerCtrl.h"
#include "game/modes/pvp/match/PvpScoreInfoPanel.h"
#include "game/modes/pvp/match/PvpSoloCtrl.h"
#include "game/modes/pvp/match/PvpSoloGetScoreWindow.h"
#include "game/modes/pvp/match/PvpSoloVirtualPlayerCtrl.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/npc/NpcInvincible.h"
#include "game/player/cameras/SightCtrl.h"

void RegisterPvpMatchClasses(ClassRegistry& classes) {
  classes.Add<BornPoint>();
  classes.Add<PvpMultiCtrl>();
  classes.Add<PvpMultiVirtualPlayerCtrl>();
  classes.Add<PvpPlayerCtrl>();
  classes.Add<PvpScoreInfoPanel>();
  classes.Add<PvpSoloCtrl>();
  classes.Add<PvpSoloGetScoreWindow>();
  classes.Add<PvpSoloVirtualPlayerCtrl>();
  classes.Add<PvpVirtualPlayerEquipCtrl>();
}
