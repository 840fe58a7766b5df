/*
 * Asks for confirmation and then hands the errand's data, taken from the window's argument on
 * showing, to HomeManager for cancelling.
 */
#include "game/homebase/entrust/CancelTaskWindow.h"

#include "engine/ui/Ui.h"
#include "game/homebase/HomeRecords.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/panels/TaskGunWindow.h"

void CancelTaskWindow::OnInit() {
  ClosesOn(GetChild("label_canceltask/btn_cancel"));
  OnTap(GetChild("label_canceltask/btn_yes"), UISound::Click, [this] { Confirm(); });
}

void CancelTaskWindow::DoShowAnimation() {
  if (const auto item = Argument<CancelTaskWindowItem>()) data = item->data;
  HomeWindow::DoShowAnimation();
}

void CancelTaskWindow::Confirm() {
  HideCurPanel();
  // The errand's own window is hidden too, so the player doesn't return to an errand just given
  // up.
  HidePanel(PanelName::TaskGunWindow);
  HomeManager::Instance().CancelTaskData(data);
}
