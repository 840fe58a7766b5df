/*
 * Shows the tip held in VariousTimesManager and, on its button, runs the action held there before
 * closing the window through it.
 */
#include "game/ui/GameTipPlusWindow.h"

#include "engine/ui/Ui.h"
#include "game/progression/VariousTimesManager.h"
#include "game/ui/pieces/TipCard.h"

void GameTipPlusWindow::OnInit() {
  ui::Button& button = GetChild<ui::Button>("btn_1");
  button.SetTitleId("dialog_05_title");
  button.SetClick(&Accept);
}

void GameTipPlusWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  TipCard::Present(VariousTimesManager::Instance().freeClipGameTipEntity, *mainUI);
}

void GameTipPlusWindow::Accept() {
  VariousTimesManager& tips = VariousTimesManager::Instance();
  // The copy keeps the callable alive while it runs, even if it sets freeClipAction anew.
  if (const std::function<void()> action = tips.freeClipAction) action();
  tips.HideGameTipPluseWindow();
}
