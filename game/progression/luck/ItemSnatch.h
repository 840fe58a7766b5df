#pragma once

#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "game/progression/ItemType.h"
#include "game/progression/armour/EquipTypes.h"

// The kind of a loot box: the normal one, the special one.
NAMED_ENUM(GetTreasureType, None = -1, 普通夺宝, 特殊夺宝);

// A prize of a loot box, a wheel or the jackpot: an item, a weapon or a piece of armour. A blank one is none of these.
struct ItemSnatch {
  ItemType item = ItemType::None;
  bool isWeapon = false;
  std::string id;  // of the weapon or the piece
  int count = 0;
  int probilty = 0;  // its weight in the draw
  EquipmentQuality quality = EquipmentQuality::普通;
  bool uncertain = false;  // the amount grows with the campaign, by `uncertainTimes`
  float uncertainTimes = 0;
  bool isHave = false;  // of a result: the piece was owned already, and has paid its worth

  bool IsItem() const { return item != ItemType::None; }
  bool IsBlank() const { return !IsItem() && id.empty(); }
  bool IsPiece() const { return !IsItem() && !isWeapon && !IsBlank(); }
  bool IsEpicOrBetter() const { return quality >= EquipmentQuality::史诗; }
  // Its reward code; `amount` is that of an item.
  std::string Code(int amount) const;

  DESCRIBE(ItemSnatch, (), item, isWeapon, id, count, probilty, quality, uncertain, uncertainTimes)
};

// What a loot box draws from.
struct EquimentSnatchTreasure {
  std::vector<ItemSnatch> ItemList;

  DESCRIBE(EquimentSnatchTreasure, (), ItemList)
};
