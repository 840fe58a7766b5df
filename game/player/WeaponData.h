#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/player/ComponentCategory.h"
#include "game/player/WeaponDatas.h"
#include "game/player/WeaponProperty.h"
#include "game/player/WeaponType.h"
#include "game/progression/ItemType.h"

struct WeaponEntity;
struct WeaponUpgradeEntity;

// One weapon of the catalogue: its row, the rows of its parts, what the player has made of it, and the stats that
// follow from these.
class WeaponData {
 public:
  static constexpr int kMaxLevel = 5;

  struct Price {
    ItemType currency = ItemType::Coin;
    int amount = 0;
  };

  // Without saved state it is locked, and has its row's stats.
  WeaponData(const WeaponEntity& row, std::shared_ptr<UpgradeData> saved);

  const WeaponEntity* weaponEntity;
  std::shared_ptr<UpgradeData> upgradeData;
  std::shared_ptr<WeaponProperty> weaponProperty;  // `UpdateData` makes a new one

  void UpdateData();
  bool IsUnlock() const { return upgradeData && upgradeData->isUnlock; }
  WeaponType WeaponTypeGet() const;
  // What all parts add at their highest levels, without the row's stats.
  WeaponProperty GetWeaponMaxAttributeByComponentCategory() const;
  // In coins, or else in diamonds.
  Price UnlockPrice() const;
  // In coins, or else in tokens. None for a part that is missing or at its highest level.
  std::optional<Price> NextLevelPrice(ComponentCategory category) const;

 private:
  int LevelOf(const WeaponUpgradeEntity& part) const;

  std::vector<const WeaponUpgradeEntity*> parts;
};
