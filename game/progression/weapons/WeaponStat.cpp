/*
 * Keeps one constant table that ties each weapon stat to its texts, icon, bar maximum, number
 * format, field in WeaponProperty and mission column, so that callers can loop over stats instead
 * of naming them. The member functions read a value through the row's field pointer and turn it
 * into a bar share or a text with its unit.
 */
#include "game/progression/weapons/WeaponStat.h"

#include <array>

#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/weapons/WeaponData.h"

namespace {

constexpr std::string_view kPlain = "{0:0.##}";

// The column is a template argument, so each instance is a plain function that fits the `demand`
// pointer.
template <auto kColumn>
float MissionColumn(const MissionEntity& mission) {
  return static_cast<float>(mission.*kColumn);
}

}  // namespace

// Get() indexes this table by Kind, so the rows must stand in the order of the enumerators. Reload
// has no mission column: its `demand` is null and RequiredBy() answers 0.
std::span<const WeaponStat> WeaponStat::All() {
  using namespace ConstsHelper;
  // clang-format off
  static constexpr std::array<WeaponStat, 6> kAll{{
    {Damage,    "damage",     "com_damage",     "arsenal_damage",    "icons/damage",    Max_Damage,     kPlain,   "",
     &WeaponProperty::damage,     MissionColumn<&MissionEntity::damage>,    Requirement::Damage},
    {Range,     "range",      "com_range",      "arsenal_range",     "icons/range",     Max_Range,      kPlain,   "ft",
     &WeaponProperty::range,      MissionColumn<&MissionEntity::range>,     Requirement::Range},
    {Stability, "stability",  "com_stability",  "arsenal_stability", "icons/stability", Max_Stability,  "{0:f1}", "%",
     &WeaponProperty::stability,  MissionColumn<&MissionEntity::stability>, Requirement::Stability},
    {Zoom,      "zoomLevels", "com_zoomLevels", "arsenal_scope",     "icons/zoom",      Max_ZoomLevels, kPlain,   "×",
     &WeaponProperty::zoomLevels, MissionColumn<&MissionEntity::maxZoom>,   Requirement::Zoom},
    {Clip,      "clipsize",   "com_clipsize",   "arsenal_clip",      "icons/clip",      Max_ClipSize,   kPlain,   "",
     &WeaponProperty::clipSize,   MissionColumn<&MissionEntity::clipSize>,  Requirement::Clip},
    {Reload,    "reloadtime", "com_reloadtime", "arsenal_reload",    "icons/reload",    Max_ReloadTime, "{0:f2}", "s",
     &WeaponProperty::reloadTime, nullptr, std::nullopt},
  }};
  // clang-format on
  return kAll;
}

float WeaponStat::FullOf(const WeaponData& weapon) const {
  return Of(weapon.BaseStats()) + Of(weapon.GetWeaponMaxAttributeByComponentCategory());
}

// A value above the maximum still fills just the whole bar. Reload is inverted: at a quarter of
// its maximum, 0.25 becomes 0.75.
float WeaponStat::Share(float value) const {
  const float share = std::clamp(value / maximum, 0.0f, 1.0f);
  return kind == Reload ? 1 - share : share;
}

std::string WeaponStat::Text(float value) const { return Format(format, value).append(unit); }

// For a stability of 33, Text() gives "33.0%" and this gives "33%".
std::string WeaponStat::ShortText(float value) const { return Format(kPlain, value).append(unit); }
