#pragma once

#include "game/homebase/HomeWindow.h"
#include "game/ui/panels/HomePanel.h"

// The hub of the home base, over the firm's loft. It may be opened with a `HouseItemBase`; without one, its back button
// leads where it led before.
class HousePanel : public HomeWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void DoHideAnimation() override;

 private:
  void Refresh() override;
  Routine KeepCurrent();
  void ShowErrands();
  void ShowMarketTime();

  PanelName::Id infoPanel = PanelName::HomePanel;
};
