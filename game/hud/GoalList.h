#pragma once

namespace ui {
class Panel;
}

// The mission's goal and its extra tasks, in a HUD's panel of the skin `goal_list`.
namespace GoalList {

// Writes it anew. Outside the campaign it is hidden.
void Show(ui::Panel& goals);
// Ticks off the extra tasks that have been won or lost since.
void ShowStates(ui::Panel& goals);

}  // namespace GoalList
