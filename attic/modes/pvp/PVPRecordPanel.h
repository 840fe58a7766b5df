#pragma once

namespace ui {
class Panel;
}

// The choice between a new life and the way back. It has no `PanelName`: whoever makes Fight/PVPRecordPanel binds it.
namespace PVPRecordPanel {

void Bind(ui::Panel& window);

}  // namespace PVPRecordPanel
