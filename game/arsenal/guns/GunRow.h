#pragma once

class WeaponData;

namespace ui {
class Panel;
}

// A weapon in a list: its name, level and picture, and its price or that the player has it. The skin is `gun_row`.
namespace GunRow {

void Present(const WeaponData& weapon, ui::Panel& row);
// Into the "text_gunname" and "text_gunlevel" of any panel.
void PresentTitle(const WeaponData& weapon, ui::Panel& panel);

}  // namespace GunRow
