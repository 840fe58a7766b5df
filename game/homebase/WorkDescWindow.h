#pragma once

#include "game/homebase/HomeWindow.h"

// Lists the levels of the workbench, and raises it.
class WorkDescWindow : public HomeWindow {
 public:
  void OnInit() override;

 private:
  void Refresh() override;
  void UpgradeWorkBenchLevel();

  Ref<ui::Panel> box;
};
