/*
 * Goes to the lobby panel, unless a scene is already loading, so repeated calls do nothing.
 */
#include "game/modes/pvp/results/LeaveMatch.h"

#include "game/core/LoadingSceneManager.h"
#include "game/results/MissionExit.h"
#include "game/ui/panels/PVPPanel.h"

void LeaveMatch() {
  if (!LoadingSceneManager::IsLoading()) MissionExit::ToMenus(PanelName::PVPPanel);
}
