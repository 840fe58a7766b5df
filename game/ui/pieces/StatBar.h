#pragma once

#include "game/progression/weapons/WeaponStat.h"

namespace ui {
class Panel;
}

// One stat of a weapon as a name, a number and a bar. The skins are `stat_bar` and, for all six, `stat_bars`.
// With a mission, a mark shows what that asks for, and a stat that falls short is red.
namespace StatBar {

// The stat's bar in a panel that holds `stat_bars`.
ui::Panel& Of(const ui::Panel& bars, const WeaponStat& stat);

// With how far all upgrades would take it.
void ShowReach(ui::Panel& bar, const WeaponStat& stat, const WeaponData& weapon, const MissionEntity* mission);
// The same for all the bars of such a panel, without a mission.
void ShowReach(const ui::Panel& bars, const WeaponData& weapon);
// With what the next upgrade adds, if it adds anything.
void ShowGain(ui::Panel& bar, const WeaponStat& stat, const WeaponData& weapon, const WeaponProperty& increments,
              const MissionEntity* mission);
bool IsGaining(const ui::Panel& bar);

}  // namespace StatBar
