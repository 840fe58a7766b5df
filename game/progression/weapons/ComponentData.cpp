/*
 * Turns a text row of the upgrade table into numbers for each step, and adds up steps for a given
 * level. `kColumns` pairs each text cell with the number it fills, so one loop in `Parse` serves
 * all columns, and a new column needs only a new pair.
 */
#include "game/progression/weapons/ComponentData.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/DebugUtil.h"
#include "game/data/rows/WeaponUpgradeEntity.h"

namespace {

struct Column {
  std::string WeaponUpgradeEntity::*cell;
  float PartLevel::*number;
};

// Each cell holds one number for each step, joined by "/".
constexpr Column kColumns[] = {
    {&WeaponUpgradeEntity::damage, &PartLevel::damage},
    {&WeaponUpgradeEntity::range, &PartLevel::range},
    {&WeaponUpgradeEntity::stability, &PartLevel::stability},
    {&WeaponUpgradeEntity::zoomLevels, &PartLevel::zoomLevels},
    {&WeaponUpgradeEntity::clipSize, &PartLevel::clipSize},
    {&WeaponUpgradeEntity::reloadTime, &PartLevel::reloadTime},
    {&WeaponUpgradeEntity::coinCost, &PartLevel::coinCost},
    {&WeaponUpgradeEntity::diamondCost, &PartLevel::diamCost},
    {&WeaponUpgradeEntity::tokenCost, &PartLevel::tokenCost},
    {&WeaponUpgradeEntity::waitTime, &PartLevel::waitTime},
    {&WeaponUpgradeEntity::accCost, &PartLevel::accCost},
};

}  // namespace

ComponentData ComponentData::Parse(const WeaponUpgradeEntity& row) {
  ComponentData part;
  // An unknown name doesn't stop the parse: the part keeps its numbers under `none`.
  part.category = EnumFromName<ComponentCategory>(row.category).value_or(ComponentCategory::none);
  for (const auto& [cell, number] : kColumns) {
    if ((row.*cell).empty()) continue;
    const auto pieces = SplitViews(row.*cell, '/');
    // A damage cell of "5/10" sets 5 for the step to level 1 and 10 for the step to level 2, and
    // leaves the other three at 0. Pieces beyond the fifth are ignored.
    for (size_t step = 0; step < std::min(pieces.size(), part.steps.size()); ++step) {
      const std::optional<float> value = TryParse<float>(pieces[step]);
      if (!value) DebugUtil::LogError("WeaponUpgrade配置表中枪械 {0}_{1} 配置错误", row.gunID, row.category);
      part.steps[step].*number = value.value_or(0);
    }
  }
  return part;
}

WeaponProperty ComponentData::TotalAt(int level) const {
  WeaponProperty total;
  // Level 2 adds `steps[0]` and `steps[1]`; level 0 adds nothing, and a level above 5 counts as 5.
  // Only the stats are summed, as the total has no place for costs.
  for (int step = 0; step < std::min(level, kSteps); ++step) total += steps[step];
  return total;
}
