/*
 * Stands a figure beside the wheel and lets derived windows change its pose through Strike. The
 * figure is built at the first show and kept in `ctrl` for later ones.
 */
#include "game/activities/luck/WheelWindow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/data/BundlesManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"

// The plain suit needs no download.
const EquipmentEntity& WheelWindow::Outfit() {
  return *EquipmentManager::GetEntity(BundlesManager::Instance().CheckAllEquipReady() ? "6" : "1");
}

void WheelWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  if (!ctrl) {
    FigureView& view = FigureView::Of(GetChild<ui::Image>("Ggraph_mode/img_figure"));
    ctrl = &view.Show(EquipmentManager::Instance().GetSuitList(Outfit().id));
    ctrl->Init(SeriesType::Morvask);
  }
  Strike(Pose::IDLE);
}

void WheelWindow::DoHideAnimation() {
  Strike(Pose::NONE);
  FairyUIBase::DoHideAnimation();
}

void WheelWindow::Strike(Pose pose) const {
  // Hiding may come before a figure was ever built, and then there is no pose to change.
  if (ctrl) ctrl->ChangeState(pose);
}
