#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "game/progression/ItemType.h"
#include "game/progression/weapons/ComponentData.h"
#include "game/progression/weapons/WeaponDatas.h"
#include "game/progression/weapons/WeaponType.h"

struct WeaponEntity;

// One weapon of the catalogue: its row, its parts, what the player has made of it, and the stats that follow from
// these. Whatever changes it saves at once. Paying is the caller's business.
class WeaponData {
 public:
  static constexpr int kMaxLevel = UpgradeData::kMaxLevel;

  struct Price {
    ItemType currency = ItemType::Coin;
    int amount = 0;
  };

  struct UnlockPrices {
    int coin = 0;
    int diamond = 0;
  };

  // Without saved state it is locked, has its row's stats, and can't be changed.
  WeaponData(const WeaponEntity& row, std::shared_ptr<UpgradeData> saved);

  std::string id;
  const WeaponEntity* weaponEntity;
  std::shared_ptr<UpgradeData> upgradeData;
  std::shared_ptr<WeaponProperty> weaponProperty;  // `UpdateData` makes a new one; upgrades change this one

  // ---- What it is

  WeaponType WeaponTypeGet() const;
  bool IsVip() const;
  int GetLevel() const;  // the chapter to which it belongs
  std::string GetIcon() const;

  // ---- Owning it

  bool IsUnlock() const { return upgradeData && upgradeData->isUnlock; }
  void Unlock();
  // Until the player has looked at it, which `WeaponIsNew` notes.
  bool isNew() const { return upgradeData && !upgradeData->isNew; }
  void WeaponIsNew();
  UnlockPrices GetUnlockPrice() const;
  // In coins, or else in diamonds.
  Price UnlockPrice() const;

  // ---- Stats

  WeaponProperty BaseStats() const;  // of its row
  void UpdateData();
  // Makes it a weapon on loan: no longer the player's, with all parts at that level and no muffler fitted.
  void UpdateData(int level);
  // What all parts add at their highest levels, without the row's stats.
  WeaponProperty GetWeaponMaxAttributeByComponentCategory() const;
  // The scope's magnification at a step of its zoom: 1 at step 0, `GetMaxZoom` at step 2.
  float GetZoom(int level) const;
  float GetMaxZoom() const;
  // The scale of the reticle's distance marks, the same for all weapons.
  static float GetRange() { return 2338; }

  // ---- Parts

  const std::vector<ComponentData>& Parts() const { return lstComponent; }
  static int HighestLevelOf(ComponentCategory part) { return part == ComponentCategory::muffler ? 1 : kMaxLevel; }
  int GetComponentCategoryLevel(ComponentCategory category) const;
  // None for a part that is missing or at its highest level; the second gives zeros then.
  std::optional<PartLevel> GetNextLevelData(ComponentCategory category) const;
  PartLevel GetNextLevelData1(ComponentCategory category) const;
  // In coins, or else in tokens.
  std::optional<Price> NextLevelPrice(ComponentCategory category) const;
  // The coins for all steps from the part's level up to that one.
  int GetNextLevelPriceData(ComponentCategory category, int level) const;

  // Raises the part at once, and ends its wait.
  void Upgrade(ComponentCategory category);
  // Likewise if the step takes no time; else it starts the wait, unless one runs. Whoever finds `GetWaitTime` reached
  // on `TimeMgr`'s clock calls `Upgrade`.
  void UpgradeWithCoin(ComponentCategory category);
  // When the part's wait ends; none when there is no wait. One that can't be read has ended long ago.
  std::optional<DateTime> GetWaitTime(ComponentCategory category) const;
  // Calls the wait off, without raising the part.
  void SetWaitTime(ComponentCategory category);
  // For testers: all parts but the muffler.
  void UpgradeMaxlevel();

 private:
  const ComponentData* FindPart(ComponentCategory category) const;

  std::vector<ComponentData> lstComponent;
};
