/*
 * Applies the chosen language, then closes the panels outside the game and opens StartPanel; while
 * `missionCtrl` is set, it closes nothing.
 */
#include "attic/menus/SetWindow.h"

#include "game/core/GameController.h"
#include "game/ui/ConfirmWindow.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/StartPanel.h"

void SetWindow::ChooseLanguage(int index) {
  ConfirmWindow::ChangeLanguageByIndex(index);
  if (GameController::Instance().missionCtrl) return;
  FairyUIManager::Instance().HideAllGameOutPanel([] { ShowPanel(PanelName::StartPanel); });
}
