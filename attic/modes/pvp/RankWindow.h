#pragma once

namespace ui {
class Panel;
}

// The frame of a board, which lists nobody. It has no `PanelName`: whoever makes Common/RankWindow binds it.
namespace RankWindow {

void Bind(ui::Panel& window);

}  // namespace RankWindow
