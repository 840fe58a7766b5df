#pragma once

#include <vector>

#include "engine/base/Describe.h"
#include "game/progression/GameItemType.h"

struct GamelevelItem {
  static constexpr int kHighestLevel = 4;

  int level = 0;
  int count = 0;

  DESCRIBE(GamelevelItem, (), level, count)
};

struct GameItem {
  GameItemType type = GameItemType::Bullet;
  std::vector<GamelevelItem> items;  // in the order in which the levels were first held; a used-up level stays

  DESCRIBE(GameItem, (), type, items)
};

// The saved record of `GameItemManager`.
struct GameItemData {
  std::vector<GameItem> Items;
  int bulletLevel = 0;
  int gpsLevel = 0;
  int shieldLevel = 0;

  DESCRIBE(GameItemData, (), Items, bulletLevel, gpsLevel, shieldLevel)
};
