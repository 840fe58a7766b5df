#pragma once

#include <functional>
#include <string>
#include <vector>

struct MissionEntity;

// Argument of the buy confirmation and of the warning before a level; the window manager keeps it.
struct TipItem {
  std::string info;      // the price, with its currency
  std::string itemInfo;  // the name of what is bought
  const MissionEntity* entity = nullptr;
  std::function<void()> yesAction;
  std::function<void()> noAction;
  std::vector<bool> gunCheck;     // for each part of the weapon: whether it meets the requirement now
  std::vector<bool> maxgunCheck;  // and whether it can, fully upgraded
  // 1: the weapon is of a later chapter; 2: a part can never meet the requirement; 3: parts need upgrades;
  // 4: another class of weapon is recommended.
  int gunCheckType = 0;
  std::string classify;  // for warning 4: names of WeaponClassify, joined by "|"
  bool isBoss = false;
};
