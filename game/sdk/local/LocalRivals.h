#pragma once

#include <vector>

#include "game/sdk/CommonRank.h"

// The marksmen whom the stand-in's boards list beside the player. They are invented, always the same, and each is
// better at one mode than at another.
namespace LocalRivals {

// Best first; none on an unknown board.
std::vector<CommonRankItem> On(std::string_view rankType);

}  // namespace LocalRivals
