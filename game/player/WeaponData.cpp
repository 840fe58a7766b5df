/*
 * Works out a weapon's stats and prices from table rows whose cells hold one number per level
 * step. The stats are summed once into `weaponProperty` and go stale when a level changes, until
 * `UpdateData` runs again. Prices and `LevelOf` read the saved levels at each call.
 */
#include "game/player/WeaponData.h"

#include "engine/base/Text.h"
#include "game/data/ConfigManager.h"

namespace {

constexpr int kIdsOfOneType = 100;

// A cell holds one number for each step from a level to the next, joined by "/". Missing ones are 0.
float SumOfSteps(std::string_view cell, int from, int to) {
  const auto steps = SplitViews(cell, '/');
  float sum = 0;
  // For the cell "2/3/5", from 0 to 2 gives 5 and from 1 to 2 gives 3. Steps past the end add
  // nothing.
  for (int step = std::max(from, 0); step < to && step < std::ssize(steps); ++step) sum += ParseFloat(steps[step]);
  return sum;
}

int Step(std::string_view cell, int index) { return static_cast<int>(SumOfSteps(cell, index, index + 1)); }

void AddLevels(WeaponProperty& stats, const WeaponUpgradeEntity& part, int levels) {
  stats.clipSize += SumOfSteps(part.clipSize, 0, levels);
  stats.damage += SumOfSteps(part.damage, 0, levels);
  stats.range += SumOfSteps(part.range, 0, levels);
  stats.reloadTime += SumOfSteps(part.reloadTime, 0, levels);
  stats.stability += SumOfSteps(part.stability, 0, levels);
  stats.zoomLevels += SumOfSteps(part.zoomLevels, 0, levels);
}

}  // namespace

WeaponData::WeaponData(const WeaponEntity& row, std::shared_ptr<UpgradeData> saved)
    : weaponEntity(&row),
      upgradeData(std::move(saved)),
      parts(ConfigManager::Instance().GetWeaponUpgradeEntitiesByGunId(row.id)) {
  // Needs `parts`, so it can't run before the members are set. The row is kept by pointer and must
  // outlive this object.
  UpdateData();
}

void WeaponData::UpdateData() {
  const WeaponEntity& row = *weaponEntity;
  // Starts from the row each time, so repeated calls don't add the parts twice. Whoever holds the
  // old `weaponProperty` keeps the old numbers.
  WeaponProperty stats{row.clipSize, row.damage, row.range, row.reloadTime, row.stability, row.zoomLevels};
  for (const WeaponUpgradeEntity* part : parts) AddLevels(stats, *part, LevelOf(*part));
  weaponProperty = std::make_shared<WeaponProperty>(stats);
}

WeaponType WeaponData::WeaponTypeGet() const {
  // The hundreds of the id are the type: "205" gives 2.
  return static_cast<WeaponType>(ParseInt(weaponEntity->id) / kIdsOfOneType);
}

WeaponProperty WeaponData::GetWeaponMaxAttributeByComponentCategory() const {
  WeaponProperty added;
  for (const WeaponUpgradeEntity* part : parts) AddLevels(added, *part, kMaxLevel);
  return added;
}

WeaponData::Price WeaponData::UnlockPrice() const {
  const int coins = Step(weaponEntity->price, 0);
  // The cell is "coins/diamonds": "0/50" costs 50 diamonds, "2000" costs 2000 coins.
  return coins != 0 ? Price{ItemType::Coin, coins} : Price{ItemType::Diamond, Step(weaponEntity->price, 1)};
}

std::optional<WeaponData::Price> WeaponData::NextLevelPrice(ComponentCategory category) const {
  const auto found = std::ranges::find(parts, NameOf(category), &WeaponUpgradeEntity::category);
  if (found == parts.end()) return std::nullopt;
  const WeaponUpgradeEntity& part = **found;
  const int level = LevelOf(part);
  // A muffler is either fitted or not, so it has one level where other parts have five.
  if (level >= (category == ComponentCategory::muffler ? 1 : kMaxLevel)) return std::nullopt;
  // The step at index `level` leads to the next one: at level 1, "100/200/300" costs 200.
  const int coins = Step(part.coinCost, level);
  return coins > 0 ? Price{ItemType::Coin, coins} : Price{ItemType::Token, Step(part.tokenCost, level)};
}

int WeaponData::LevelOf(const WeaponUpgradeEntity& part) const {
  return upgradeData ? upgradeData->GetLevelByName(part.category) : 0;
}
