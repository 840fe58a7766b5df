/*
 * Chooses the way on from a won mission; a loaded opening mission ends the choice before a menu
 * loads.
 */
#include "attic/results/OlderPassWindow.h"

#include "game/core/LoadingSceneManager.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/MapPanel.h"

void OlderPassWindow::GoOnToGunListOrMap() {
  if (LoadNextOpeningMission()) return;
  LoadingSceneManager::Instance().LoadUI(HasJustFinishedOpening() ? PanelName::GunPanel : PanelName::MapPanel);
}
