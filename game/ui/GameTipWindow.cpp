/*
 * Shows the tip from its record and lets the ground and the button close it alike, after which the
 * caller's action runs.
 */
#include "game/ui/GameTipWindow.h"

#include "engine/ui/Ui.h"
#include "game/ui/pieces/TipCard.h"
#include "game/ui/records/GameTipWindowItem.h"

void GameTipWindow::OnInit() {
  Instance = this;
  GetChild("bg").SetClick(this, &GameTipWindow::Close);
  GetChild("label_gametip/btn_continue").SetClick(this, &GameTipWindow::Close);
}

void GameTipWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<GameTipWindowItem>();
  // Set at each show, so that a window that is reused does not keep an earlier action.
  closeAction = item ? item->closeAction : nullptr;
  TipCard::Present(item ? item->tipEntity : nullptr, GetChild("label_gametip"));
}

void GameTipWindow::Close() {
  // The action may show the next tip, with an action of its own.
  const std::function<void()> action = std::exchange(closeAction, nullptr);
  // Hidden before the action runs, or a tip opened by the action would be hidden again.
  HideCurPanel();
  if (action) action();
  PlaySound(UISound::Click);
}
