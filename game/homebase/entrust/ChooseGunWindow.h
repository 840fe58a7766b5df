#pragma once

#include <string>

#include "game/homebase/HomeRecords.h"
#include "game/homebase/HomeWindow.h"

// Lets the player pick one of the weapons that may go on an errand.
class ChooseGunWindow : public HomeWindow {
 public:
  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Refresh() override;
  void RenderWeapon(int index, ui::Panel& card);
  void Confirm();

  ChooseGunItem item;
  std::string curWeaponid;
};
