/*
 * Changes the language once the player agrees. DoShowAnimation keeps the index from the record,
 * and Accept hands it to ChangeLanguageByIndex. During a mission the dialog then just closes; in
 * the menus the windows are destroyed and the start panel opens.
 */
#include "game/ui/ConfirmWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/OnLanageChange.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/panels/SetPanel.h"
#include "game/ui/panels/StartPanel.h"
#include "game/ui/records/confirmBase.h"

void ConfirmWindow::ChangeLanguageByIndex(int index) {
  GameManager::Instance().SetLanguage(ToText(GameManager::LanguageAt(index)));
  // Raised after the language is set, because listeners ask GameManager for the current one.
  EngineNotifications::RaiseOnLanageChange();
}

void ConfirmWindow::OnInit() {
  GetChild("btn_yes").SetClick(this, &ConfirmWindow::Accept);
  GetChild("btn_no").SetClick([this] { Dismiss(); });
}

void ConfirmWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto choice = Argument<confirmBase>();
  languageIndex = choice ? choice->languageindex : 0;
  GetChild<ui::Label>("language").SetTitleId(Format("language_{0}", GameManager::LanguageAt(languageIndex)));
}

void ConfirmWindow::Accept() {
  ChangeLanguageByIndex(languageIndex);
  if (GameController::Instance().missionCtrl) return Dismiss(UISound::Click);

  PlaySound(UISound::Click);
  // The menus start afresh, so that nothing is left in the old language.
  mainUI->SetTouchable(false);
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.curmissionEntity = nullptr;
  // HideAllPanel spares the settings and this window, so they are destroyed here. The callback
  // ends this very window and therefore holds the manager, not `this`.
  windows.HideAllPanel([&windows] {
    windows.DestroyPanel(PanelName::SetPanel);
    windows.DestroyPanel(PanelName::ConfirmWindow);
    windows.ShowPanelNew(PanelName::StartPanel);
  });
}
