#pragma once

#include "game/homebase/HomeWindow.h"
#include "game/progression/home/HomeData.h"

struct CancelTaskWindowItem : ActionItemBase {
  EntrustTaskData data;
};

// Asks before a running errand is given up.
class CancelTaskWindow : public HomeWindow {
 public:
  static void Ask(const EntrustTaskData& errand);

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Confirm();

  EntrustTaskData data;
};
