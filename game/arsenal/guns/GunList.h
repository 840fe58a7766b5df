#pragma once

#include <span>
#include <vector>

#include "game/progression/weapons/WeaponType.h"
#include "game/ui/Routes.h"

class WeaponData;

// What the lists of weapons hold, and where they open.
namespace GunList {

// Those in use, in the table's order of sorting.
std::vector<WeaponData*> WeaponsOf(WeaponType type);
// The row of the weapon that the player comes back from, or else of the one that the route is about. Where the list
// lacks it: the equipped weapon's, or the first.
int FirstRow(std::span<WeaponData* const> weapons, TiaoZhuanType route);
bool IsForBuying(TiaoZhuanType route);
// The row to bring into view for a selection, so that some more are seen in the direction of travel.
int RowToReveal(int selected, int lastSelected, int rowCount);

}  // namespace GunList
