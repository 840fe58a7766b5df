#pragma once

#include <vector>

#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/ComponentCategory.h"

class WeaponData;

// A part whose next level the player should buy.
struct NeedUpComponent {
  ComponentCategory category = ComponentCategory::none;
  int price = 0;  // coins, or else tokens
};

namespace UpgradeAdvisor {

// One part for each requirement that `levelCheck` shows unmet, the most pressing first: range, stability, damage, zoom,
// clip. Each part comes once, and only if it has a next level.
std::vector<NeedUpComponent> Propose(const WeaponData& weapon, const RequirementChecks& levelCheck,
                                     const MissionEntity& mission);

}  // namespace UpgradeAdvisor
