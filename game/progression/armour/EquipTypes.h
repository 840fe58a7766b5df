#pragma once

#include <vector>

#include "engine/base/Enum.h"
#include "game/progression/armour/AttributeprimeType.h"

struct EquipmentEntity;

// What a piece is: head, top, gloves, trousers, modifier, drone. The hundreds of its id tell.
NAMED_ENUM(EquimentType, None = -1, 头部, 上衣, 手套, 裤子, 修改器, 无人机);

// Normal, rare, epic, legendary.
NAMED_ENUM(EquipmentQuality, None = -1, 普通, 稀有, 史诗, 传说);

// The suits whose four pieces belong together: the dancer, the observer, the lad, Santa Claus, the snowman. The table's
// column `Series` numbers them otherwise.
NAMED_ENUM(SeriesType, None, Tolvane, Morvask, 小伙, 圣诞老人, 雪人);

using EquipmentList = std::vector<const EquipmentEntity*>;

// One thing that a piece does.
struct propertyStr {
  AttributeprimeType type = AttributeprimeType::None;
  float nowPrime = 0;
  float Nextperme = 0;  // at the next level; 0 when there is none
  bool isMain = false;
};

// What a piece does besides, from a level on.
struct ExtraPrime {
  int level = 0;
  AttributeprimeType type = AttributeprimeType::None;
  float value = 0;
};

struct EquipPrice {
  int diamonds = 0;
  int tokens = 0;
};
