#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

// One level of the errand office.
struct EntrustLevel {
  int level = 0;  // from 1
  float taskReward = 0;
  int refreshTaskNum = 0;    // errands drawn for a day
  int FreeEntrustNum = 0;    // desks that are open
  int unlockEntrustNum = 0;  // further ones that are for sale
  int lowProb = 0;           // the weights of the three grades
  int midProb = 0;
  int highProb = 0;
  std::string desc;
  std::vector<std::string> upgradeList;  // the price of leaving it: codes of the kinds HomeItem and Item

  DESCRIBE(EntrustLevel, (), level, taskReward, refreshTaskNum, FreeEntrustNum, unlockEntrustNum, lowProb, midProb,
           highProb, desc, upgradeList)
};
