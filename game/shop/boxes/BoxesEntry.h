#pragma once

namespace ui {
class Panel;
}

// A button of the skin `boxes_entry`.
namespace BoxesEntry {

// Marks it with the number of boxes that are ready to be opened.
void Show(ui::Panel& button);

}  // namespace BoxesEntry
