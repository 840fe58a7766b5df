#include "game/progression/weapons/PartWaits.h"

#include <cmath>

#include "game/core/TimeMgr.h"
#include "game/progression/weapons/WeaponData.h"

namespace PartWaits {

TimeSpan LengthOf(const PartLevel& next) {
  constexpr float kShareOfWait = 0.75f;  // the player waits for this share of the table's minutes
  const int minutes = static_cast<int>(std::trunc(next.waitTime) * kShareOfWait);
  // The stored text drops fractions of a second; the extra one keeps the wait from coming out short.
  return minutes > 0 ? TimeSpan::FromMinutes(minutes) + TimeSpan::FromSeconds(1) : TimeSpan();
}

void WaitUntil(WeaponData& weapon, ComponentCategory part, DateTime end) {
  weapon.upgradeData->upgradeDic[std::string(NameOf(part))] = end.ToString("yyyy-MM-dd HH:mm:ssZ");
}

bool RestartIfTooLong(WeaponData& weapon) {
  bool isChanged = false;
  for (const ComponentCategory part : EnumValues<ComponentCategory>()) {
    std::optional<DateTime> end = weapon.GetWaitTime(part);
    const std::optional<PartLevel> next = weapon.GetNextLevelData(part);
    if (!end || !next || !TimeMgr::Instance().RestartIfTooLong(*end, LengthOf(*next))) continue;
    WaitUntil(weapon, part, *end);
    isChanged = true;
  }
  return isChanged;
}

}  // namespace PartWaits
