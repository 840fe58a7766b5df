#pragma once

struct PvpStandings;

namespace ui {
class Panel;
}

namespace Duellists {

// Both with their rifles, dressed and dyed as in the match, on the window's images "img_own" and "img_other". A team
// match has none: the window's controller "kind" tells which it is.
void Show(ui::Panel& window, const PvpStandings& standings);

}  // namespace Duellists
