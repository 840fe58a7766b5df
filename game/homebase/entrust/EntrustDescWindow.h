#pragma once

#include "game/homebase/HomeWindow.h"

// Lists the levels of the errands' office, and raises it.
class EntrustDescWindow : public HomeWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;

 private:
  void Refresh() override;

  Ref<ui::Panel> box;
};
