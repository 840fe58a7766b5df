#pragma once

#include <optional>
#include <string_view>

#include "engine/base/DateTime.h"
#include "game/sdk/CommonRank.h"

// The stand-in's leaderboards. Each holds the player's own row, which carries neither id nor name, and his
// rivals'. A period is a week that ends on Monday at 00:00 local time. Both functions give nothing for an unknown type.
namespace LocalBoards {

// Before the first submission the own row is unranked, with a score of 0.
std::optional<CommonRankData> Read(std::string_view rankType, DateTime now);

// Stores at once, and gives the row as it is now. The PVP boards take any score; the others keep the higher one.
std::optional<CommonRankItem> Submit(std::string_view rankType, float score, float scoreExt, std::string_view info,
                                     DateTime now);

}  // namespace LocalBoards
