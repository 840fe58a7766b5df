#pragma once

class MissionDirector;
namespace ui {
class Panel;
}

namespace TowerPay {

// What that night of tower defence has paid, on a panel of the skin `tower_pay`. The coins are left to the window's own
// counter.
void Present(const MissionDirector& night, ui::Panel& panel);

}  // namespace TowerPay
