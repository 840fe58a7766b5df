#include "game/activities/luck/WheelWindow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/data/BundlesManager.h"
#include "game/progression/armour/EquipmentManager.h"

void WheelWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  if (!ctrl) {
    // The plain suit needs no download.
    const std::string piece = BundlesManager::Instance().CheckAllEquipReady() ? "6" : "1";
    FigureView& view = FigureView::Of(GetChild<ui::Image>("Ggraph_mode/img_figure"));
    ctrl = &view.Show(EquipmentManager::Instance().GetSuitList(piece));
    ctrl->Init(SeriesType::Morvask);
  }
  Strike(Pose::IDLE);
}

void WheelWindow::DoHideAnimation() {
  Strike(Pose::NONE);
  FairyUIBase::DoHideAnimation();
}

void WheelWindow::Strike(Pose pose) const {
  if (ctrl) ctrl->ChangeState(pose);
}
