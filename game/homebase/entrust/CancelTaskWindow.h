#pragma once

#include "game/homebase/HomeWindow.h"
#include "game/progression/home/HomeData.h"

// Asks before a running errand is given up.
class CancelTaskWindow : public HomeWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Confirm();

  EntrustTaskData data;
};
