#pragma once

#include <string>
#include <vector>

#include "game/mission/MissionCaption.h"

namespace ui {
class Panel;
}

// Writes a mission's caption into the components that the windows around it share.
namespace CaptionView {

// Fills "text_name", "text_decs", "text_stagenumber" and "text_place".
void Present(const MissionCaption& caption, ui::Panel& block);
// Fills three lines, each with a "text_goal" and the controller "completeType": the goal and the first two extra tasks.
// The controller "taskState" of their panel learns how many extra lines there are.
void PresentOutcome(const MissionCaption& caption, ui::Panel& panel, const std::vector<std::string>& lineNames,
                    bool goalReached);

}  // namespace CaptionView
