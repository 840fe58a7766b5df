#pragma once

#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Describe.h"

// The saved record of `ShopManager`. The fields' names, odd as some are, are the stored ones.
struct ShopData {
  bool gpsIsUnlcok = false;
  bool PobingIsUnlock = false;  // the break-ice pack
  bool RpgIsUnlock = false;
  bool RpgShowTime = false;  // reserved
  bool adsUnlock = false;
  std::vector<std::string> dayBuyShopId;
  std::vector<std::string> onceBuyShopId;
  DateTime firstLoginTimeForDay;
  std::vector<std::string> dayDisItemAndWeapon;
  int FreeAdsDiamond = 0;
  int JoinGP = 0;

  DESCRIBE(ShopData, (), gpsIsUnlcok, PobingIsUnlock, RpgIsUnlock, RpgShowTime, adsUnlock, dayBuyShopId, onceBuyShopId,
           firstLoginTimeForDay, dayDisItemAndWeapon, FreeAdsDiamond, JoinGP)
};
