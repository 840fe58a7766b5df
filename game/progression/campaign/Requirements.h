#pragma once

#include <array>
#include <span>
#include <string_view>
#include <vector>

#include "game/progression/weapons/WeaponClassify.h"

struct MissionEntity;
struct WeaponProperty;

// Where each requirement of a mission stands in `RequirementChecks`.
namespace Requirement {
enum Index { WeaponLevel, Damage, Range, Zoom, Clip, Armour, Stability, Count };
}

// True where a requirement is met.
using RequirementChecks = std::array<bool, Requirement::Count>;
// The same for a weapon by itself: without armour, so that stability is the last.
using WeaponChecks = std::array<bool, Requirement::Count - 1>;
// True where a weapon is excused: only from the requirements before armour.
using RequirementExemptions = std::array<bool, Requirement::Armour>;

// The kinds of rows in the map's list of requirements, in the order in which it shows them.
enum class CheckType { Weaponlevel = 1, WeaponType, Damage, Range, Stability, Zoom, Clip, Hp };

// A row of that list. The last three fields belong to the rows of recommended classes.
struct MapCheck {
  CheckType type = CheckType::Weaponlevel;
  bool satisfy = false;
  int sortIndex = 0;
  bool isEnd = false;  // no further class follows, so no "or"
  WeaponClassify classify = WeaponClassify::Sniper;
};

// The rules by themselves; `MissionsManager` applies them to what the player carries.
namespace Requirements {

// Damage, range, zoom, clip and stability. The weapon's level and the armour are left as met.
RequirementChecks CompareStats(const WeaponProperty& stats, const MissionEntity& mission);
// Whether those five are met.
bool StatsSuffice(const RequirementChecks& checks);
// The classes that a mission's `recomWeapon` names.
std::vector<WeaponClassify> RecommendedClasses(std::string_view column);
// Unmet rows first, then by kind.
std::vector<MapCheck> List(const RequirementChecks& checks, std::span<const WeaponClassify> recommended,
                           bool classFits);

}  // namespace Requirements
