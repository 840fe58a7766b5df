#pragma once

#include "engine/base/DateTime.h"
#include "game/progression/weapons/ComponentCategory.h"

class WeaponData;
struct PartLevel;

// The waits for parts that were paid for with coins. `UpgradeData::upgradeDic` keeps their ends, in universal time.
namespace PartWaits {

// No time at all for a step that is made at once.
TimeSpan LengthOf(const PartLevel& next);
void WaitUntil(WeaponData& weapon, ComponentCategory part, DateTime end);
// For those that a clock which ran ahead has made longer than they are. True if there was one.
bool RestartIfTooLong(WeaponData& weapon);

}  // namespace PartWaits
