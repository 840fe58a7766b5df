/*
 * Links the names of parts to the level fields of a weapon's record, so that callers can read,
 * raise and clamp levels by name. All of it runs over one table of member pointers.
 */
#include "game/progression/weapons/WeaponDatas.h"

#include <algorithm>

namespace {

using Level = int UpgradeData::*;

// A part that is not listed here reads as level 0 and is not clamped.
constexpr std::pair<std::string_view, Level> kParts[] = {
    {"ammo", &UpgradeData::ammoLevel},       {"body", &UpgradeData::bodyLevel},     {"clip", &UpgradeData::clipLevel},
    {"grip", &UpgradeData::gripLevel},       {"muzzle", &UpgradeData::muzzleLevel}, {"scope", &UpgradeData::scopeLevel},
    {"muffler", &UpgradeData::mufflerLevel},
};

Level LevelOf(std::string_view part) {
  for (const auto& [name, level] : kParts) {
    if (name == part) return level;
  }
  return nullptr;
}

}  // namespace

UpgradeData UpgradeData::AtLevel(std::string id, int level) {
  UpgradeData data;
  data.id = std::move(id);
  for (const auto& [name, partLevel] : kParts) data.*partLevel = level;
  data.mufflerLevel = 0;
  data.ClampLevels();
  return data;
}

int UpgradeData::GetLevelByName(std::string_view part) const {
  const Level level = LevelOf(part);
  return level ? this->*level : 0;
}

// Sets no upper limit; `WeaponData::Upgrade` checks for a next level first.
int UpgradeData::Upgrade(std::string_view part) {
  const Level level = LevelOf(part);
  return level ? (this->*level)++ : 0;
}

void UpgradeData::ClampLevels() {
  for (const auto& [name, level] : kParts) this->*level = std::clamp(this->*level, 0, kMaxLevel);
  // Narrows the muffler further: a stored 3 passes the loop and becomes 1 here.
  mufflerLevel = std::clamp(mufflerLevel, 0, 1);
}
