/*
 * Compares a weapon's stats with what a mission asks for and turns the outcome into rows for the
 * map. `CompareStats` fills an array of flags indexed by `Requirement`, `StatsSuffice` sums up the
 * five it compared, and `List` lays out all the flags together with the classes from
 * `RecommendedClasses`. The functions hold no state, so the flags for weapon level and armour are
 * the caller's to set before `List`.
 */
#include "game/progression/campaign/Requirements.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/weapons/WeaponProperty.h"

namespace Requirements {

RequirementChecks CompareStats(const WeaponProperty& stats, const MissionEntity& mission) {
  RequirementChecks checks;
  // Starting from true is what leaves `WeaponLevel` and `Armour` as met. The comparisons below
  // accept equality: a damage of 50 meets a demand of 50.
  checks.fill(true);
  checks[Requirement::Damage] = stats.damage >= mission.damage;
  checks[Requirement::Range] = stats.range >= mission.range;
  checks[Requirement::Zoom] = stats.zoomLevels >= mission.maxZoom;
  checks[Requirement::Clip] = stats.clipSize >= mission.clipSize;
  checks[Requirement::Stability] = stats.stability >= mission.stability;
  return checks;
}

bool StatsSuffice(const RequirementChecks& checks) {
  using namespace Requirement;
  return checks[Damage] && checks[Range] && checks[Zoom] && checks[Clip] && checks[Stability];
}

std::vector<WeaponClassify> RecommendedClasses(std::string_view column) {
  std::vector<WeaponClassify> classes;
  for (const auto& name : Split(column, '|')) {
    // A name that is no `WeaponClassify` is skipped, so the result may be shorter than the column,
    // or empty.
    if (const auto classify = EnumFromName<WeaponClassify>(name)) classes.push_back(*classify);
  }
  return classes;
}

std::vector<MapCheck> List(const RequirementChecks& checks, std::span<const WeaponClassify> recommended,
                           bool classFits) {
  using namespace Requirement;
  std::vector<MapCheck> rows = {{CheckType::Weaponlevel, checks[WeaponLevel]}};
  for (int index = 0; index < std::ssize(recommended); ++index) {
    // Each class row carries the same `classFits`, as one fitting class meets them all. With two
    // classes, index 0 has `isEnd` false and index 1 has it true.
    rows.push_back({.type = CheckType::WeaponType,
                    .satisfy = classFits,
                    .sortIndex = index,
                    .isEnd = index + 1 == std::ssize(recommended),
                    .classify = recommended[index]});
  }
  rows.push_back({CheckType::Damage, checks[Damage]});
  rows.push_back({CheckType::Range, checks[Range]});
  rows.push_back({CheckType::Stability, checks[Stability]});
  rows.push_back({CheckType::Zoom, checks[Zoom]});
  rows.push_back({CheckType::Clip, checks[Clip]});
  rows.push_back({CheckType::Hp, checks[Armour]});
  // The partition has to be stable, because the rows were added in the order of `CheckType`. If
  // damage and zoom fail, the list reads damage, zoom, weapon level, and then the other met rows
  // in their old order.
  std::ranges::stable_partition(rows, [](const MapCheck& row) { return !row.satisfy; });
  return rows;
}

}  // namespace Requirements
