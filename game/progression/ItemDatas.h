#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"

struct ItemData {
  std::string id;  // the name of an ItemType
  int count = 0;

  DESCRIBE(ItemData, (), id, count)
};

// The saved record of `ItemManager`.
struct ItemDatas {
  std::vector<ItemData> lstItemData;
  int staminaWaiting = 0;  // won beyond the cap; it fills up what is spent

  DESCRIBE(ItemDatas, (), lstItemData, staminaWaiting)
};
