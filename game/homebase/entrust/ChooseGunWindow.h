#pragma once

#include <string>
#include <vector>

#include "game/homebase/HomeWindow.h"
#include "game/progression/home/HomeData.h"

struct ChooseGunItem : ActionItemBase {
  std::vector<std::string> weaponids;
  EntrustTaskData data;
};

// Lets the player pick one of the weapons that may go on an errand.
class ChooseGunWindow : public HomeWindow {
 public:
  static void Open(const EntrustTaskData& errand, std::vector<std::string> weapons);

  void OnInit() override;
  void DoShowAnimation() override;

 private:
  void Refresh() override;
  void RenderWeapon(int index, ui::Panel& card);
  void Confirm();

  ChooseGunItem item;
  std::string curWeaponid;
};
