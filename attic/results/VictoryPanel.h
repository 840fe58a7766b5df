#pragma once

#include "game/results/PassWindow.h"

// A won mission as a list of its goals, each with the coins that it pays. The lead's income plays no part here.
class VictoryPanel : public PassWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  static void PanelClose();
};
