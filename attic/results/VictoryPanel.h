#pragma once

#include "attic/results/OlderPassWindow.h"

// A won mission as a list of its goals, each with the coins that it pays. The lead's income plays no part here.
class VictoryPanel : public OlderPassWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  static void PanelClose();
};
