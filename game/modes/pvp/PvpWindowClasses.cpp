/*
 * Adds the window types of the lobby and results folders to the registry that the caller passes
 * in, and keeps no state of its own.
 */
#include "game/modes/pvp/PvpWindowClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/modes/pvp/lobby/PVPMainPanel.h"
#include "game/modes/pvp/lobby/PVPPanel.h"
#include "game/modes/pvp/lobby/PvpMatchingWindow.h"
#include "game/modes/pvp/lobby/PvpShopBuyTipWindow.h"
#include "game/modes/pvp/lobby/PvpShopPanel.h"
#include "game/modes/pvp/lobby/RankPanel.h"
#include "game/modes/pvp/lobby/WeapontypeWindow.h"
#include "game/modes/pvp/results/PVPScorePanel.h"
#include "game/modes/pvp/results/PVPupPanel.h"
#include "game/modes/pvp/results/PvpAccomplishWindow.h"
#include "game/modes/pvp/results/PvpDisconnectedWindow.h"
#include "game/modes/pvp/results/PvpMissionBiefingPanel.h"
#include "game/modes/pvp/results/PvpTabWindow.h"

// A type goes to Add as a template argument, so its header must be included above; a new window
// needs both an include and a line here.
void RegisterPvpWindowClasses(ClassRegistry& classes) {
  classes.Add<PVPMainPanel>();
  classes.Add<PVPPanel>();
  classes.Add<PvpMatchingWindow>();
  classes.Add<PvpShopBuyTipWindow>();
  classes.Add<PvpShopPanel>();
  classes.Add<RankPanel>();
  classes.Add<WeapontypeWindow>();

  // From here on the types come from the results folder.
  classes.Add<PVPScorePanel>();
  classes.Add<PVPupPanel>();
  classes.Add<PvpAccomplishWindow>();
  classes.Add<PvpDisconnectedWindow>();
  classes.Add<PvpMissionBiefingPanel>();
  classes.Add<PvpTabWindow>();
}
