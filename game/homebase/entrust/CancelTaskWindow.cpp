#include "game/homebase/entrust/CancelTaskWindow.h"

#include "engine/ui/Ui.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CancelTaskWindow.h"
#include "game/ui/panels/TaskGunWindow.h"

void CancelTaskWindow::Ask(const EntrustTaskData& errand) {
  const auto item = std::make_shared<CancelTaskWindowItem>();
  item->data = errand;
  FairyUIManager::Instance().ShowPanelNew(PanelName::CancelTaskWindow, item);
}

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
  HidePanel(PanelName::TaskGunWindow);
  HomeManager::Instance().CancelTaskData(data);
}
