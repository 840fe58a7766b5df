#pragma once

#include "game/progression/weapons/ComponentCategory.h"

class WeaponData;

namespace ui {
class Panel;
}

// A part in a list: its icon, name and level, and whether its next level is on its way. The skin is `part_row`.
namespace PartRow {

// A selected one also shows the level that is on offer.
void Present(const WeaponData& weapon, ComponentCategory part, bool isSelected, ui::Panel& row);

}  // namespace PartRow
