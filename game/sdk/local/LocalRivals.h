#pragma once

#include <vector>

#include "game/sdk/CommonRank.h"

// The marksmen whom the stand-in's match boards list beside the player. They are invented, always the same, and each is
// better at one kind of match than at the other.
namespace LocalRivals {

// Best first; none on a board that isn't one of matches.
std::vector<CommonRankItem> On(std::string_view rankType);

}  // namespace LocalRivals
