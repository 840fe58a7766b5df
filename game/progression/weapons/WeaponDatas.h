#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"

// What the player has made of one weapon.
struct UpgradeData {
  static constexpr int kMaxLevel = 5;  // of all parts but the muffler, which is fitted once

  // Not owned, with all parts but the muffler at that level.
  static UpgradeData AtLevel(std::string id, int level);

  std::string id;
  bool isUnlock = false;
  int ammoLevel = 0;
  int bodyLevel = 0;
  int clipLevel = 0;
  int gripLevel = 0;
  int muzzleLevel = 0;
  int scopeLevel = 0;
  int mufflerLevel = 0;
  bool isNew = false;                               // true once the player has seen it
  OrderedMap<std::string, std::string> upgradeDic;  // by part: when its timed upgrade ends

  // Parts go by the names of `ComponentCategory`. Any other name has level 0 and can't be upgraded.
  int GetLevelByName(std::string_view part) const;
  // Adds a level, and gives the one before.
  int Upgrade(std::string_view part);
  // Brings the levels of a damaged record back into their ranges.
  void ClampLevels();
  bool hasMuffler() const { return mufflerLevel > 0; }

  DESCRIBE(UpgradeData, (), id, isUnlock, ammoLevel, bodyLevel, clipLevel, gripLevel, muzzleLevel, scopeLevel,
           mufflerLevel, isNew, upgradeDic, hasMuffler)
};

// The saved record of `WeaponManager`.
struct WeaponDatas {
  std::string curWeaponID;
  std::vector<UpgradeData> lstUpgradeData;
  std::string pushWeaponID;    // the day's offer
  std::string pushUpdatetime;  // the day on which it was picked, "yyyy-MM-dd"

  DESCRIBE(WeaponDatas, (), curWeaponID, lstUpgradeData, pushWeaponID, pushUpdatetime)
};
