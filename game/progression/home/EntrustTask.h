#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "game/progression/weapons/ComponentCategory.h"
#include "game/progression/weapons/WeaponClassify.h"

// The lowest level of one part that an errand accepts.
struct EntrustWeaponCheck {
  ComponentCategory property = ComponentCategory::none;
  int value = 0;

  DESCRIBE(EntrustWeaponCheck, (), property, value)
};

// An errand: it takes an idle weapon away for a while, and pays.
struct EntrustTask {
  std::string id;
  int taskLevel = 0;                             // its grade, from 0 to 2
  int gunNeedLevel = 0;                          // the weapon's chapter, at least
  std::vector<WeaponClassify> gunNeedClassifys;  // any of them
  std::vector<EntrustWeaponCheck> gunChecks;     // all of them
  std::vector<std::string> RewardCodes;
  int taskCompleteTime = 0;  // seconds
  std::string taskTitle;
  std::string taskDesc;

  DESCRIBE(EntrustTask, (), id, taskLevel, gunNeedLevel, gunNeedClassifys, gunChecks, RewardCodes, taskCompleteTime,
           taskTitle, taskDesc)
};
