#pragma once

#include <functional>

#include "game/ui/Routes.h"

namespace ui {
class Panel;
}

// The time until a board is settled, on a `season_clock`. It hides while that time is past or unknown.
namespace SeasonClock {

// Counts to the settle time as it is stored now. `ended` runs if that comes while the clock is on show.
void Show(ui::Panel& clock, RankMode board, std::function<void()> ended = {});

}  // namespace SeasonClock
