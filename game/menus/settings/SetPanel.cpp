/*
 * Turns a picked language into a question: its index travels in the confirmation's record, and no
 * setting changes here.
 */
#include "game/menus/settings/SetPanel.h"

#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/records/confirmBase.h"

void SetPanel::ChooseLanguage(int index) {
  const auto question = std::make_shared<confirmBase>();
  question->languageindex = index;
  FairyUIManager::Instance().ShowPanelNew(PanelName::ConfirmWindow, question);
}
