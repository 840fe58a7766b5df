#pragma once

#include <functional>
#include <optional>
#include <span>
#include <vector>

#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/ComponentCategory.h"

class WeaponData;
struct ComponentData;
struct WeaponProperty;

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

// All that a weapon still lacks for some purpose.
struct UpgradePlan {
  std::vector<ComponentCategory> steps;  // a part once for each level by which it has to rise
  int price = 0;
  bool takesTime = false;  // until the last of them can be fitted
};

namespace UpgradeAdvisor {

// The plan with the lowest price; none if not even all parts at their highest levels are enough. The muffler is left
// out. `priceOf` is asked for a part's step from the given level to the next.
std::optional<UpgradePlan> CheapestPlan(const WeaponData& weapon, const std::function<bool(WeaponProperty)>& suffices,
                                        const std::function<int(const ComponentData&, int level)>& priceOf);
// That in coins for the weapon in hand. A step that is paid and on its way costs nothing more.
std::optional<UpgradePlan> PlanFor(const MissionEntity& mission);

// One part for each requirement that `levelCheck` shows unmet, the most pressing first: range, stability, damage, zoom,
// clip. Each part comes once, and only if it has a next level.
std::vector<NeedUpComponent> Propose(const WeaponData& weapon, const RequirementChecks& levelCheck,
                                     const MissionEntity& mission);

// The part with the least damage above 0, or else the first. None is an error.
ComponentCategory GetCates(std::span<const UpData> candidates);

}  // namespace UpgradeAdvisor
