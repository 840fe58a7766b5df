#include "game/progression/weapons/WeaponStat.h"

#include <array>

#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/weapons/WeaponData.h"

namespace {

constexpr std::string_view kPlain = "{0:0.##}";

template <auto kColumn>
float MissionColumn(const MissionEntity& mission) {
  return static_cast<float>(mission.*kColumn);
}

// clang-format off
constexpr std::array<WeaponStat, 6> kWeaponStats{{
  {WeaponStat::Damage,    "damage",     "com_damage",     "arsenal_damage",    "icons/damage",    2300, kPlain,   "",
   &WeaponProperty::damage,     MissionColumn<&MissionEntity::damage>,    Requirement::Damage},
  {WeaponStat::Range,     "range",      "com_range",      "arsenal_range",     "icons/range",     2738, kPlain,   "ft",
   &WeaponProperty::range,      MissionColumn<&MissionEntity::range>,     Requirement::Range},
  {WeaponStat::Stability, "stability",  "com_stability",  "arsenal_stability", "icons/stability", 120,  "{0:f1}", "%",
   &WeaponProperty::stability,  MissionColumn<&MissionEntity::stability>, Requirement::Stability},
  {WeaponStat::Zoom,      "zoomLevels", "com_zoomLevels", "arsenal_scope",     "icons/zoom",      25,   kPlain,   "×",
   &WeaponProperty::zoomLevels, MissionColumn<&MissionEntity::maxZoom>,   Requirement::Zoom},
  {WeaponStat::Clip,      "clipsize",   "com_clipsize",   "arsenal_clip",      "icons/clip",      11,   kPlain,   "",
   &WeaponProperty::clipSize,   MissionColumn<&MissionEntity::clipSize>,  Requirement::Clip},
  {WeaponStat::Reload,    "reloadtime", "com_reloadtime", "arsenal_reload",    "icons/reload",    6.5f, "{0:f2}", "s",
   &WeaponProperty::reloadTime, nullptr, std::nullopt},
}};
// clang-format on

}  // namespace

std::span<const WeaponStat> WeaponStat::All() { return kWeaponStats; }

float WeaponStat::FullOf(const WeaponData& weapon) const {
  return Of(weapon.BaseStats()) + Of(weapon.GetWeaponMaxAttributeByComponentCategory());
}

float WeaponStat::Share(float value) const {
  const float share = std::clamp(value / maximum, 0.0f, 1.0f);
  return kind == Reload ? 1 - share : share;
}

std::string WeaponStat::Text(float value) const { return Format(format, value).append(unit); }

std::string WeaponStat::ShortText(float value) const { return Format(kPlain, value).append(unit); }
