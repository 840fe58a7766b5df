#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"

// Where a piece is worn: head, top, gloves, trousers, and two modifiers.
NAMED_ENUM(BeWearingType, None = -1, 头部, 上衣, 手套, 裤子, 修改器1, 修改器2);

// One piece of armour.
struct EquipMentData {
  std::string id;
  bool isUnlock = false;
  int level = 0;
  bool New = false;  // owned, and not looked at yet

  DESCRIBE(EquipMentData, (), id, isUnlock, level, New)
};

// A piece that is worn.
struct BeEquipData {
  std::string id;
  BeWearingType Type = BeWearingType::头部;

  DESCRIBE(BeEquipData, (), id, Type)
};

// The saved record of `EquipmentManager`: the armour, and the counters of the loot boxes that it comes from.
struct EquipMentDatas {
  std::vector<EquipMentData> datalist;
  std::vector<BeEquipData> BeEqulist;
  int SpecialyusheCount = 0;       // special boxes opened
  int SpecialGetTreasureTime = 0;  // of those, since the last epic or legendary piece
  int NormalGetTreasureTime = 0;   // normal boxes opened
  int SpinGetTreasureTime = 0;
  int WatchAdTime = 0;          // boxes opened for an advertisement
  std::string lastWatchAdTime;  // when the next such box is free
  int normalSpinTime = 0;
  int specialSpinTime = 0;
  int adstime = 0;     // videos watched
  bool isget = false;  // the wheel has given its one certain prize
  int Guide = 0;

  DESCRIBE(EquipMentDatas, (), datalist, BeEqulist, SpecialyusheCount, SpecialGetTreasureTime, NormalGetTreasureTime,
           SpinGetTreasureTime, WatchAdTime, lastWatchAdTime, normalSpinTime, specialSpinTime, adstime, isget, Guide)
};
