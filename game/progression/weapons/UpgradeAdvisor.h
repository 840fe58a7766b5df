#pragma once

#include <span>
#include <vector>

#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/ComponentCategory.h"

class WeaponData;

// A part whose next level the player should buy.
struct NeedUpComponent {
  ComponentCategory category = ComponentCategory::none;
  int price = 0;  // coins, or else tokens
};

// A part, and the damage that the weapon would deal with its next level.
struct UpData {
  float values = 0;
  ComponentCategory category = ComponentCategory::none;
};

namespace UpgradeAdvisor {

// One part for each requirement that `levelCheck` shows unmet, the most pressing first: range, stability, damage, zoom,
// clip. Each part comes once, and only if it has a next level.
std::vector<NeedUpComponent> Propose(const WeaponData& weapon, const RequirementChecks& levelCheck,
                                     const MissionEntity& mission);

// The part with the least damage above 0, or else the first. None is an error.
ComponentCategory GetCates(std::span<const UpData> candidates);

}  // namespace UpgradeAdvisor
