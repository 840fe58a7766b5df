#pragma once

#include "game/progression/modes/PvpMode.h"

// Whether the mode's board is settled in ten minutes or less, or nobody knows when.
bool IsSeasonClosing(PvpMode mode);
// Takes a ticket and searches for opponents, from the lobby or from the result of the last match. If it can't, it tells
// the player why and returns false.
bool StartMatch(PvpMode mode);
