/*
 * Plays a tip once and hides it at the end. The manager's Active flag is raised when the window is
 * made, and ShowTipWindow drops requests while it is set.
 */
#include "game/ui/TipWindow.h"

#include "engine/ui/Ui.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/TipWindowItem.h"

void TipWindow::OnInit() {
  FairyUIManager::Instance().Active = true;
  mainUI->SetTouchable(false);
}

void TipWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  if (const auto tip = Argument<TipWindowItem>()) {
    const std::string text = TranslateText(tip->languageID);
    GetChild<ui::Text>("Text_Title").SetText(tip->key.empty() ? text : Format(text, tip->key));
  }

  ui::Transition& show = GetTransition("show");
  if (show.IsPlaying()) return;
  show.Play([this] {
    HideCurPanel();
    FairyUIManager::Instance().Active = false;
  });
}

void TipWindow::OnDestroy() {
  // The manager may be gone before the window when everything is torn down.
  if (FairyUIManager::HasInstance()) FairyUIManager::Instance().Active = false;
}
