#pragma once

#include <functional>

#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/WeaponType.h"
#include "game/ui/records/ActionItemBase.h"

// Argument of the gun list and the weapon library.
struct WuqiKuWindowItem : ActionItemBase {
  WeaponType weapontype() const { return type; }
  // The window manager remembers the type too.
  void SetWeapontype(WeaponType weaponType);

  WeaponType type = WeaponType::Sniper;
  bool startGame = false;          // opened on the way into a level
  RequirementChecks levelCheck{};  // what the weapon meets of it
  int curChapter = 0;
  int curLevel = 0;
  std::function<void()> yesAction;  // starts that level
  bool buyGun = false;              // keeps the start button away
};
