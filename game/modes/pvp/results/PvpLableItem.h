#pragma once

#include "game/modes/pvp/PvpRecords.h"

namespace ui {
class Panel;
}

// The table of a match, in a `score_table`: both sides' kills, and a line for each participant.
namespace PvpLableItem {

// While the match runs.
void ShowStandings(ui::Panel& table, const PvpStandings& standings);
// With everybody's change of score, and a crown for the best of the winners.
void ShowResult(ui::Panel& table, const PvpStandings& standings);

}  // namespace PvpLableItem
