#pragma once

#include <string>

#include "game/homebase/HomeWindow.h"
#include "game/progression/home/HomeData.h"

struct EntrustTask;

// One errand: what it asks and pays, and the weapon for it. Starts it, or leads to its cancelling.
class TaskGunWindow : public HomeWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  void Refresh() override;
  void RefreshLevelType();
  void AddRequirement(std::string_view icon, std::string_view text, bool isMet, bool hasAlternative = false);
  void RefreshBtn_Gun();
  void ShowTime();
  void Recommend();
  void ChooseWeapon();
  void Start();
  void Quit();
  bool HasWeapon() const { return !taskData.weaponId.empty(); }

  Ref<ui::Panel> box;
  const EntrustTask* task = nullptr;
  EntrustTaskData taskData;  // as it was last drawn
};
