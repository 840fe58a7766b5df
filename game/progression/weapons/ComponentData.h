#pragma once

#include <array>

#include "game/progression/weapons/ComponentCategory.h"
#include "game/progression/weapons/PartLevel.h"

struct WeaponUpgradeEntity;

// One part of one weapon: its row of the WeaponUpgrade table, in numbers.
struct ComponentData {
  static constexpr int kSteps = 5;

  // Numbers that a cell lacks are 0; so are those that can't be read, which are logged.
  static ComponentData Parse(const WeaponUpgradeEntity& row);

  // What the part adds at that level, over all the steps that lead there.
  WeaponProperty TotalAt(int level) const;

  ComponentCategory category = ComponentCategory::none;
  std::array<PartLevel, kSteps> steps;  // the first leads from level 0 to 1
};
