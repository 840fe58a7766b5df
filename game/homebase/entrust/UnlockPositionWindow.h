#pragma once

#include "game/homebase/HomeWindow.h"

// Sells the next desk for errands.
class UnlockPositionWindow : public HomeWindow {
 public:
  void OnInit() override;

 private:
  void Refresh() override;
  void Buy();

  int price = 0;
};
