#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "game/progression/ItemType.h"

NAMED_ENUM(SpinType, None = -1, Item, Equipment, Weapon);
NAMED_ENUM(SpinQuality, Normal, Special, Legend);

// A slot of a mission's wheel.
struct Spin {
  int id = 0;  // its place on the wheel
  SpinType Type = SpinType::Item;
  SpinQuality quality = SpinQuality::Normal;
  int rewardId = 0;  // of a weapon or a piece
  ItemType rewardType = ItemType::None;
  int Count = 0;
  int weight = 0;
  std::string url;           // in place of the prize's own picture
  bool incremental = false;  // each chapter after the first adds `everChapter` times the count
  float everChapter = 0;

  DESCRIBE(Spin, (), id, Type, quality, rewardId, rewardType, Count, weight, url, incremental, everChapter)
};

struct SpinList {
  std::vector<Spin> list;

  DESCRIBE(SpinList, (), list)
};

struct playerSpinSaveData {
  int Spinid = 0;
  bool owned = false;

  DESCRIBE(playerSpinSaveData, (), Spinid, owned)
};

// The saved record of `SpinManager`.
struct PlayerSpins {
  std::vector<playerSpinSaveData> spinsavedatalist;  // the slots of the present special wheel
  int SpecialTime = 0;                               // which wheel that is

  DESCRIBE(PlayerSpins, (), spinsavedatalist, SpecialTime)
};
