#pragma once

#include <string>

#include "game/progression/armour/EquipMentDatas.h"
#include "game/progression/armour/EquipTypes.h"

namespace ui {
class Panel;
}

// How a piece of armour looks in a window. The skins are those of skins/armour.xml.
namespace ArmourTile {

constexpr int kSlots = 6;

// Picture, frame, level and fight power, on an `armour_tile`.
void Show(ui::Panel& tile, const std::string& id);
// What is worn there, or the sign of an empty slot, on an `armour_slot`; marked if there is something new for it.
void ShowSlot(ui::Panel& tile, BeWearingType slot);
EquimentType TypeFor(BeWearingType slot);

// Sign, name and amount, on an `armour_line`.
void ShowLine(ui::Panel& line, AttributeprimeType type, float value);

}  // namespace ArmourTile
