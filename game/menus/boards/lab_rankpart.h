#pragma once

#include "game/progression/modes/Player.h"

namespace ui {
class Panel;
}

// One player on a leaderboard, in a `board_row`. No board pays for its places, so a row promises nothing.
namespace lab_rankpart {

// A tap opens his details.
void Init(ui::Panel& row, RankMode mode, const Player& player);
// The page of a row's, and of a board's, controller "state".
int StateOf(RankMode mode);

}  // namespace lab_rankpart
